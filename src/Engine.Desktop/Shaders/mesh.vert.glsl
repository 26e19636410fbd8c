// Shared by everything that draws the mesh of a figure or a room.
layout(location = 0) in vec4 aPosition; // w: share of the second bone
layout(location = 1) in vec4 aNormal;   // w: gloss
layout(location = 2) in vec4 aColour;   // w: glow
layout(location = 3) in vec4 aSurface;  // openness, half the outline weight, sway, baked sun
layout(location = 4) in vec4 aBones;
layout(location = 5) in vec4 aLamps;    // baked lamp light, packed

void findPlace(out vec3 p, out vec3 n)
{
#if BONES == 1
    vec4 x = uFigure[4], y = uFigure[5], z = uFigure[6];
#else
    int a = int(aBones.x) * 3 + 4, b = int(aBones.y) * 3 + 4;
    vec4 x = mix(uFigure[a], uFigure[b], aPosition.w), y = mix(uFigure[a + 1], uFigure[b + 1], aPosition.w), z = mix(uFigure[a + 2], uFigure[b + 2], aPosition.w);
#endif
    vec4 rest = vec4(aPosition.xyz, 1.);
    p = vec3(dot(x, rest), dot(y, rest), dot(z, rest));
    n = vec3(dot(x.xyz, aNormal.xyz), dot(y.xyz, aNormal.xyz), dot(z.xyz, aNormal.xyz));
    if (aSurface.z > 0.) // leaves and cloths in the wind
    {
        p.x += sin(uTime * 1.7 + p.x * .9 + p.z * .7) * aSurface.z * .12;
        p.z += cos(uTime * 1.3 + p.x) * aSurface.z * .06;
    }
}
