using Engine.Content;
using Engine.Values;

namespace Talvik.Presentation;

// STAND-IN: the colours and fonts of all numbers that a fight shows
/// <summary>The colours in which a fight shows whom something concerns.</summary>
public sealed class DamageDisplayConfig : Asset
{
    [Authored] private TargetColourConfig _playerTarget = new() { TelegraphColour = new Colour(1, 0.2f, 0.1f) };
    [Authored] private TargetColourConfig _enemyTarget = new() { TelegraphColour = new Colour(0.25f, 0.75f, 1) };

    public TargetColourConfig GetFactionColourConfig(bool isTargetPlayer) => isTargetPlayer ? _playerTarget : _enemyTarget;
}

public struct TargetColourConfig
{
    /// <summary>Of what lies on the floor where a blow will fall.</summary>
    public Colour TelegraphColour;
}
