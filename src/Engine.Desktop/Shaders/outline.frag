in vec3 vColour, vPlace;
out vec4 oColour;

void main()
{
    vec3 c = mix(uInk, vColour * vColour * .3, .45); // partly the own colour: drawn, not traced
    c += uOutline + uGlow.rgb * uGlow.a * .4;
    oColour = vec4(sqrt(mix(c, uFog, fogAt(vPlace))), 1.) * uSolid;
}
