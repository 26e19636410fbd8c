// Before every shader of the world. SceneValues fills this list in the same order.
uniform vec4 uScene[21];
#define uEye          uScene[4].xyz
#define uTime         uScene[4].w
#define uRight        uScene[5].xyz
#define uUp           uScene[6].xyz
#define uTowardsSun   uScene[7].xyz
#define uSun          uScene[8].xyz
#define uSky          uScene[9].xyz
#define uGround       uScene[10].xyz
#define uEdge         uScene[11].xyz
#define uTowardsEdge  uScene[12].xyz
#define uFog          uScene[13].xyz
#define uFogFrom      uScene[13].w
#define uFogShare     uScene[14].x      // 1 / (to - from)
#define uVignette     uScene[14].y
#define uExposure     uScene[14].z
#define uFlicker      uScene[14].w      // of baked lamps
#define uInk          uScene[15].xyz
#define uInkWidth     uScene[15].w      // metres at distance 1
#define uCorner       uScene[16].xy     // of the viewport, in pixels
#define uPixel        uScene[16].zw     // 1 / size of the viewport

// What one figure has for itself: its paint, then three rows for every bone. StageCalls fills it.
uniform vec4 uFigure[4 + 3 * BONES];
#define uGlow         uFigure[0]        // w: how much of its other light this replaces
#define uTint         uFigure[1].rgb
#define uSolid        uFigure[1].a
#define uOutline      uFigure[2].rgb
#define uThroughFog   uFigure[2].w
#define uHidden       uFigure[3]        // fills what others hide

vec4 toScreen(vec3 p) { return uScene[0] * p.x + uScene[1] * p.y + uScene[2] * p.z + uScene[3]; }

float fogAt(vec3 p) { return clamp((distance(p, uEye) - uFogFrom) * uFogShare, 0., 1.) * (1. - uThroughFog); }

// The toy step: soft light with one visible border. sunny = n.l
float lightStep(float sunny) { return mix(smoothstep(-.2, .75, sunny), smoothstep(.02, .2, sunny), .5); }

// Warm or coloured light along the silhouette, from behind.
vec3 edgeLight(vec3 n, vec3 v, vec3 albedo, float openness)
{
    float edge = smoothstep(.5, .78, 1. - max(dot(n, v), 0.)) * smoothstep(-.1, .6, dot(n, uTowardsEdge)) * openness;
    return uEdge * edge * (albedo * .8 + .12);
}

vec3 darkCorners(vec3 c, vec2 pixel)
{
    vec2 fromMiddle = (pixel - uCorner) * uPixel - .5;
    return c * (1. - uVignette * smoothstep(.1, .62, dot(fromMiddle, fromMiddle) * 1.6));
}

// Soft roll-off, saturation, corners, and the square root that turns linear light into screen colour.
vec3 finish(vec3 c, vec2 pixel)
{
    c = c / (1. + max(c - .6, 0.) * .55);
    c = max(mix(vec3(dot(c, vec3(.3, .6, .1))), c, 1.1), 0.);
    return sqrt(darkCorners(c, pixel));
}
