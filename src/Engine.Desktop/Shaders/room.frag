in vec3 vBase, vSunlight, vPlace;
in float vFog;
out vec4 oColour;

void main()
{
    vec3 c = vBase + vSunlight * shadowAt(vPlace);
    oColour = vec4(finish(mix(c, uFog, vFog), gl_FragCoord.xy), 1.) * uSolid;
}
