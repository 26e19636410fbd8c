layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aReach;    // right, up, towards the eye; with a width in w the way of a ribbon
layout(location = 2) in vec2 aMask;
layout(location = 3) in vec4 aColour;
out vec2 vMask;
out vec4 vColour;

void main()
{
    vec3 ahead = cross(uRight, uUp);
    vec3 p = aReach.w == 0.
        ? aPosition + uRight * aReach.x + uUp * aReach.y - ahead * aReach.z
        : aPosition + normalize(cross(aReach.xyz, uEye - aPosition)) * aReach.w;
    gl_Position = toScreen(p);
    vMask = aMask;
    vColour = aColour;
}
