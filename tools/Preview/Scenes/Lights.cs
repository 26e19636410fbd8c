/*
 * Holds the fixed light settings that scenes hand to a Stage; Workshop.PutRoom also passes the
 * sun's direction on when it asks for a room. Crypt, Mountain and Desert are copies of
 * HauntedHouse with some values replaced, so a change there reaches them wherever they don't
 * replace it. Static fields are set in the order they are written, so HauntedHouse has to stay
 * above those three.
 */
using Engine.Rendering;

namespace Preview.Scenes;

// STAND-IN: the light of each place belongs to the authored scenes.
/// <summary>The light of every place.</summary>
public static class Lights
{
    /// <summary>
    /// Normalize brings a direction to length 1, so just the ratios of its numbers count: (-0.42,
    /// 0.86, -0.52) is about 1.09 long and becomes roughly (-0.39, 0.79, -0.48).
    /// </summary>
    public static readonly Lighting HauntedHouse = new()
    {
        TowardsSun = Vector3.Normalize(new(-0.42f, 0.86f, -0.52f)),
        Sun = new(0.98f, 0.92f, 0.94f),
        Sky = new(0.36f, 0.38f, 0.62f),
        Ground = new(0.32f, 0.20f, 0.32f),
        RoomSun = 0.34f,
        RoomSky = 0.66f,
        Edge = new(1.15f, 0.66f, 0.32f),
        Fog = new(0.022f, 0.020f, 0.075f),
        FogFrom = 15.5f,
        FogTo = 30,
        SkyTop = new(0.01f, 0.01f, 0.04f),
        SkyMiddle = new(0.015f, 0.015f, 0.05f),
        SkyBottom = new(0.02f, 0.02f, 0.06f),
        Horizon = 0.5f,
        Ink = new(0.012f, 0.008f, 0.03f),
        Vignette = 0.62f,
        Exposure = 1.12f,
    };

    /// <summary>
    /// Keeps the sun's direction, sky colours, horizon, FogTo, vignette and exposure of
    /// HauntedHouse. As FogFrom moves from 15.5 to 13 and FogTo stays 30, the fog band widens from
    /// 14.5 to 17.
    /// </summary>
    public static readonly Lighting Crypt = HauntedHouse with
    {
        Sun = new(0.86f, 0.92f, 0.72f),
        Sky = new(0.30f, 0.42f, 0.38f),
        Ground = new(0.26f, 0.28f, 0.18f),
        RoomSun = 0.42f,
        RoomSky = 0.72f,
        Edge = new(0.55f, 1.0f, 0.42f),
        Fog = new(0.016f, 0.046f, 0.034f),
        FogFrom = 13,
        Ink = new(0.010f, 0.022f, 0.020f),
    };

    /// <summary>
    /// Of the values that HauntedHouse sets, Exposure alone is taken over. SkyBottom repeats the
    /// colour of Fog, which lets fully fogged things blend into the lower sky, so change the two
    /// together.
    /// </summary>
    public static readonly Lighting Mountain = HauntedHouse with
    {
        TowardsSun = Vector3.Normalize(new(-0.62f, 0.60f, -0.42f)),
        Sun = new(1.30f, 0.70f, 0.66f),
        Sky = new(0.34f, 0.52f, 0.90f),
        Ground = new(0.40f, 0.46f, 0.70f),
        RoomSun = 0.80f,
        RoomSky = 0.92f,
        Edge = new(1.25f, 0.60f, 0.62f),
        Fog = new(0.72f, 0.42f, 0.50f),
        FogFrom = 14,
        FogTo = 34,
        SkyTop = new(1.0f, 0.50f, 0.46f),
        SkyMiddle = new(0.86f, 0.46f, 0.48f),
        SkyBottom = new(0.72f, 0.42f, 0.50f),
        Horizon = 0.6f,
        Ink = new(0.03f, 0.04f, 0.12f),
        Vignette = 0.18f,
    };

    /// <summary>
    /// Takes over Exposure alone from what HauntedHouse sets, so editing the sun, fog or sky there
    /// leaves the desert as it is.
    /// </summary>
    public static readonly Lighting Desert = HauntedHouse with
    {
        TowardsSun = Vector3.Normalize(new(-0.50f, 0.78f, -0.40f)),
        Sun = new(1.30f, 1.04f, 0.70f),
        Sky = new(0.36f, 0.50f, 0.62f),
        Ground = new(0.60f, 0.40f, 0.24f),
        RoomSun = 0.78f,
        RoomSky = 0.70f,
        Edge = new(1.15f, 0.90f, 0.50f),
        Fog = new(1.0f, 0.62f, 0.34f),
        FogFrom = 15,
        FogTo = 40,
        SkyTop = new(0.20f, 0.62f, 0.66f),
        SkyMiddle = new(0.60f, 0.64f, 0.52f),
        SkyBottom = new(1.0f, 0.66f, 0.38f),
        Horizon = 0.75f,
        Ink = new(0.07f, 0.03f, 0.03f),
        Vignette = 0.32f,
    };

    /// <summary>
    /// Starts from a new Lighting and so takes nothing from HauntedHouse. The fog begins at 44,
    /// more than the 34.5 between Courtyard's camera and its target. The heroes there stand within
    /// 3.5 of ShadowMiddle.
    /// </summary>
    public static readonly Lighting CourtyardAtDusk = new()
    {
        TowardsSun = Vector3.Normalize(new(-0.74f, 0.50f, -0.46f)),
        Sun = new(1.26f, 0.68f, 0.42f),
        Sky = new(0.25f, 0.33f, 0.64f),
        Ground = new(0.32f, 0.20f, 0.30f),
        RoomSun = 0.56f,
        RoomSky = 0.56f,
        Edge = new(1.3f, 0.58f, 0.38f),
        TowardsEdge = Vector3.Normalize(new(0.35f, 0.42f, 0.85f)),
        Fog = new(0.72f, 0.34f, 0.29f),
        FogFrom = 44,
        FogTo = 118,
        SkyTop = new(1.08f, 0.56f, 0.32f),
        SkyMiddle = new(0.46f, 0.25f, 0.40f),
        SkyBottom = new(0.028f, 0.075f, 0.29f),
        Horizon = 0.10f,
        Ink = new(0.015f, 0.018f, 0.07f),
        InkWidth = 1.4f,
        Vignette = 0.30f,
        Exposure = 1.04f,
        ShadowReach = 13,
        ShadowMiddle = Vector3.Zero,
    };

    /// <summary>
    /// Sets no fog distances, ink or vignette, so these keep the defaults of Lighting. Portrait
    /// copies this value using "with" before it writes ShadowReach, which leaves the shared one
    /// unchanged.
    /// </summary>
    public static readonly Lighting Menu = new()
    {
        TowardsSun = Vector3.Normalize(new(-0.50f, 0.72f, -0.68f)),
        Sun = new(1.02f, 0.94f, 0.84f),
        Sky = new(0.46f, 0.44f, 0.62f),
        Ground = new(0.40f, 0.28f, 0.36f),
        RoomSun = 0.55f,
        RoomSky = 0.62f,
        Edge = new(1.2f, 0.95f, 0.8f),
        TowardsEdge = Vector3.Normalize(new(0.55f, 0.42f, 0.75f)),
        Fog = new(0.05f, 0.035f, 0.14f),
        SkyTop = new(0.03f, 0.02f, 0.10f),
        SkyMiddle = new(0.045f, 0.03f, 0.13f),
        SkyBottom = new(0.06f, 0.04f, 0.16f),
        Horizon = 0.5f,
        Exposure = 1.06f,
        ShadowReach = 7.6f,
        ShadowMiddle = new(0, 0.6f, 0.2f),
    };
}
