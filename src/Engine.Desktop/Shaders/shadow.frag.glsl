uniform sampler2D uShadowMap;
#define SHADOW_TEXEL (1. / SHADOW_SIZE)

float lit(vec2 texel, vec2 offset, float depth) { return step(depth, texture(uShadowMap, texel + offset * SHADOW_TEXEL).r); }

// 1 in the light, 0 in the shade; the texels are blended by hand, so that the border does not flicker in steps.
float shadowAt(vec3 p)
{
#if TAPS == 0
    return 1.;
#else
    vec3 s = (uScene[17] * p.x + uScene[18] * p.y + uScene[19] * p.z + uScene[20]).xyz * .5 + .5;
    float depth = s.z - .0004;
    vec2 t = s.xy / SHADOW_TEXEL - .5, f = fract(t), at = (floor(t) + .5) * SHADOW_TEXEL;
#if TAPS == 16
    float rows[4];
    for (int y = 0; y < 4; y++)
    {
        float v = float(y - 1);
        rows[y] = mix(lit(at, vec2(-1, v), depth), lit(at, vec2(2, v), depth), f.x) + lit(at, vec2(0, v), depth) + lit(at, vec2(1, v), depth);
    }
    return (mix(rows[0], rows[3], f.y) + rows[1] + rows[2]) / 9.;
#else
    return mix(mix(lit(at, vec2(0, 0), depth), lit(at, vec2(1, 0), depth), f.x), mix(lit(at, vec2(0, 1), depth), lit(at, vec2(1, 1), depth), f.x), f.y);
#endif
#endif
}
