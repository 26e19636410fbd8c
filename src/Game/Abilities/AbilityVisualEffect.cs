using Engine.Content;
using Engine.Objects;

namespace Talvik.Abilities;

/// <summary>What one sees of an ability. Each kind decides when it is over.</summary>
public abstract class AbilityVisualEffect : Behaviour
{
    /// <summary>Seconds that it stays after its end.</summary>
    [Authored] private float _visualsLingerTime;

    public float LingerTime => _visualsLingerTime;
}
