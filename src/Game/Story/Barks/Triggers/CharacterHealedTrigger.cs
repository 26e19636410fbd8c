using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Barks;

/// <summary>A hero is healed.</summary>
public sealed class CharacterHealedTrigger : BaseTrigger
{
    [Authored(Required = true)] private CharacterConfig _character = null!;

    /// <summary>Health that one heal must exceed.</summary>
    [Authored] private float _deltaThreshold = 20;

    protected override Observable<Unit> InternalObserveTrigger() =>
        Follow(_character, stats => stats.OnHealthChanged.Where(change => change.Delta > _deltaThreshold));
}
