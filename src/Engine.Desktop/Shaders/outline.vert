// The mesh again, blown up along its normals, with only its back sides drawn.
out vec3 vColour, vPlace;

void main()
{
    vec3 n;
    findPlace(vPlace, n);
    float weight = aSurface.y * 2., depth = toScreen(vPlace).w;
    vec4 c = toScreen(vPlace + normalize(n) * weight * uInkWidth * clamp(depth, 3., 16.));
    c.z += .0004 * c.w;
    gl_Position = weight == 0. ? vec4(0., 0., 2., 1.) : c; // outside the picture
    vColour = aColour.rgb * uTint;
}
