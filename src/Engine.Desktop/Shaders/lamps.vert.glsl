uniform vec4 uLamps[1 + 2 * LAMPS]; // how many there are; then for each its place with 1 / r², and its colour

// (1 - d²/r²)² * a wrapped n.l
vec3 lampLight(vec3 p, vec3 n)
{
    vec3 light = vec3(0.);
    int end = int(uLamps[0].x) * 2;
    for (int i = 1; i < end; i += 2)
    {
        vec3 way = uLamps[i].xyz - p;
        float d2 = dot(way, way), fade = max(0., 1. - d2 * uLamps[i].w);
        light += uLamps[i + 1].rgb * (fade * fade * smoothstep(-.5, .9, dot(n, way) * inversesqrt(d2 + .01)));
    }
    return light;
}
