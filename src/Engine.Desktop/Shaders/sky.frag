out vec4 oColour;
uniform vec4 uHeaven[3]; // top, middle, bottom; the first w says where the sky begins

void main()
{
    float horizon = uHeaven[0].w, height = (gl_FragCoord.y - uCorner.y) * uPixel.y;
    float up = clamp((height - horizon) / (1. - horizon), 0., 1.) * 2.;
    vec3 c = up < 1. ? mix(uHeaven[2].rgb, uHeaven[1].rgb, smoothstep(0., 1., up)) : mix(uHeaven[1].rgb, uHeaven[0].rgb, smoothstep(0., 1., up - 1.));
    oColour = vec4(sqrt(darkCorners(c, gl_FragCoord.xy)), 1.);
}
