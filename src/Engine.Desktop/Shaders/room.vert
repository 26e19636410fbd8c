// Rooms do all their light here; the pixels only add the moving shadows.
out vec3 vBase, vSunlight, vPlace;
out float vFog;

void main()
{
    vec3 p, n;
    findPlace(p, n);
    n = normalize(n);
    gl_Position = toScreen(p);
    vec3 albedo = aColour.rgb * aColour.rgb * uTint, v = normalize(uEye - p);
    float openness = aSurface.x, sunshine = aSurface.w, gloss = aNormal.w;

    vec3 light = mix(uGround, uSky, n.y * .5 + .5) * openness + aLamps.rgb * aLamps.rgb * 9. * uFlicker + lampLight(p, n);
    vec3 sun = uSun * lightStep(dot(n, uTowardsSun)) * sunshine * mix(1., openness, .4);
    if (gloss > .55)
    {
        vec3 r = reflect(-v, n);
        light = light * .6 + uSky * 1.2 * smoothstep(-.15, .35, r.y) * openness;
        sun = sun * .7 + uSun * .9 * smoothstep(.3, .7, r.y);
    }
    float shine = pow(max(dot(n, normalize(uTowardsSun + v)), 0.), 8. + gloss * 40.) * gloss;
    vBase = albedo * light + edgeLight(n, v, albedo, openness) * (1. - step(.98, n.y)); // floors have no edge
    vBase = (mix(vBase, albedo * 2.2, aColour.a) * (1. - uGlow.a) + uGlow.rgb) * uExposure;
    vSunlight = (albedo * sun + uSun * shine * .3 * sunshine) * (1. - aColour.a) * (1. - uGlow.a) * uExposure;
    vPlace = p + n * .02;
    vFog = fogAt(p);
}
