using Engine.Rendering;
using Engine.Values;
using Talvik.Abilities;

namespace Talvik.Fight;

/// <summary>Replaces the scene's fog during a showtime, and restores it afterwards.</summary>
internal sealed class ShowTimeFog(Stage stage)
{
    private const float Nowhere = 1e6f;

    private Lighting? _light;
    private AbilityFogSettings? _ownFog;

    /// <param name="fog">None keeps the scene's own fog.</param>
    public void Begin(AbilityFogSettings? fog)
    {
        if (_ownFog == null)
        {
            _light = stage.Light;
            _ownFog = Read(_light);
        }
        if (fog != null) Write(fog, _light!);
    }

    /// <summary>Restores the lighting in which the showtime began, even if another scene is shown by now.</summary>
    public void End()
    {
        if (_ownFog != null) Write(_ownFog, _light!);
        (_light, _ownFog) = (null, null);
    }

    private static AbilityFogSettings Read(Lighting light) => new()
    {
        Enabled = light.FogFrom < Nowhere,
        Color = new Colour(MathF.Sqrt(light.Fog.X), MathF.Sqrt(light.Fog.Y), MathF.Sqrt(light.Fog.Z)),
        Mode = FogMode.Linear,
        Start = light.FogFrom,
        End = light.FogTo,
    };

    private static void Write(AbilityFogSettings fog, Lighting light)
    {
        light.Fog = fog.Color.Linear;
        (light.FogFrom, light.FogTo) = fog.Enabled ? (fog.Start, fog.End) : (Nowhere, 2 * Nowhere);
    }
}
