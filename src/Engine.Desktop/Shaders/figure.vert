out vec3 vPlace, vNormal, vLamps;
out vec4 vColour;
out vec2 vSurface; // openness, gloss

void main()
{
    findPlace(vPlace, vNormal);
    gl_Position = toScreen(vPlace);
    vColour = vec4(aColour.rgb * aColour.rgb * uTint, aColour.a);
    vSurface = vec2(aSurface.x, aNormal.w);
    vLamps = lampLight(vPlace, normalize(vNormal)) * mix(1., aSurface.x, .5);
}
