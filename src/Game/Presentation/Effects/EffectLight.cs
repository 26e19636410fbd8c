using Engine.Figures;
using Engine.Injection;
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>Light that falls on everything near by, room and fighters. Only the two brightest are seen at a time.</summary>
public sealed class EffectLight : EffectPart
{
    private const int MostLights = 2;

    /// <summary>How far the light reaches, in metres.</summary>
    public float Radius = 4;

    /// <summary>Seconds until the light has faded; 0 means never.</summary>
    public float Seconds = 0.3f;

    /// <summary>Seconds before the light comes on.</summary>
    public float Delay;

    [Inject] private readonly Stage _stage = null!;

    public override float WholeTime => Seconds > 0 ? Delay + Seconds : 0;

    protected override void Paint(Sprites sprites, float time)
    {
        float age = Age - Delay, share = Seconds > 0 ? age / Seconds : 0;
        if (age < 0 || share >= 1) return;
        var lamp = new Lamp(Transform.Position, Colour.Linear * Shine * (1 - share) * (1 - share), Radius * Scale, Flicker: 0.08f);
        var lights = _stage.EffectLamps;
        int place = lights.Count;
        while (place > 0 && lights[place - 1].Colour.LengthSquared() < lamp.Colour.LengthSquared()) place--;
        if (place >= MostLights) return;
        if (lights.Count == MostLights) lights.RemoveAt(MostLights - 1);
        lights.Insert(place, lamp);
    }
}
