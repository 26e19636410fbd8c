out vec4 oColour;

// Each fourth pixel shows what stands before the figure, so that no foe loses its face to a hero behind it.
void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    if ((pixel.x & pixel.y & 1) == 1) discard;
    oColour = vec4(uHidden.rgb, 1.);
}
