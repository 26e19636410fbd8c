in vec3 vPlace, vNormal, vLamps;
in vec4 vColour;
in vec2 vSurface;
out vec4 oColour;

void main()
{
    vec3 n = normalize(vNormal), v = normalize(uEye - vPlace), albedo = vColour.rgb;
    float openness = vSurface.x, gloss = vSurface.y;
    float shadow = shadowAt(vPlace + n * .02);
    float sunStep = lightStep(dot(n, uTowardsSun)) * shadow;

    vec3 light = mix(uGround, uSky, n.y * .5 + .5) * openness + uSun * sunStep * mix(1., openness, .4) + vLamps;
    vec3 c = albedo * light;
    c *= 1. + 4. * sunStep * (1. - sunStep) * vec3(.16, 0., -.04); // warm border of the shade
    c += edgeLight(n, v, albedo, openness);

    float shine = pow(max(dot(n, normalize(uTowardsSun + v)), 0.), 8. + gloss * 90.);
    c += uSun * smoothstep(.35, .65, shine) * gloss * gloss * shadow * .55;
    if (gloss > .65) // toy metal: a fake room, light above the horizon and dark below
    {
        vec3 r = reflect(-v, n);
        vec3 mirror = albedo * (light * .55 + uSky * .9 * smoothstep(-.15, .25, r.y + r.x * .2) * openness + uSun * .9 * smoothstep(.45, .6, r.y - r.x * .3) * openness);
        mirror += uEdge * .18 * smoothstep(.05, 0., abs(r.y - .02)) * openness;
        c = mix(c, mirror, smoothstep(.65, .85, gloss) * .75);
    }
    c = mix(c, albedo * 2.2, vColour.a) * (1. - uGlow.a) + uGlow.rgb;
    oColour = vec4(finish(mix(c, uFog, fogAt(vPlace)) * uExposure, gl_FragCoord.xy), 1.) * uSolid;
}
