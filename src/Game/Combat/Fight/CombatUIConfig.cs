/*
 * Holds the switches for fighters' markers and the optional tweens of their damage and stun bars;
 * being a struct, it is copied on assignment, so changing a copy leaves the source as it was.
 */
using Talvik.Common.Tween;

namespace Talvik.Fight;

/// <summary>Which marks fighters carry, and how their bars move.</summary>
public struct CombatUIConfig
{
    public bool ShowPlayerMarker;
    public bool ShowAllyMarker;
    public bool ShowEnemyMarker;
    public bool FadeCharacterMarkersOnSpawn;
    public bool FadeEnemyMarkersOnSpawn;
    public bool FadeCharacterMarkersOnDeath;
    public bool FadeEnemyMarkersOnDeath;
    public bool UseCharacterAOEColour;
    public TweenParameters? DamageAnimCurve;
    public TweenParameters? StunAnimCurve;
}
