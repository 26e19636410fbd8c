/*
 * Passes null as the hero, so ObserveFalls filters nobody out.
 */
using R3;

namespace Talvik.Barks;

/// <summary>Any hero falls.</summary>
public sealed class PlayerDefeatedTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => ObserveFalls(null);
}
