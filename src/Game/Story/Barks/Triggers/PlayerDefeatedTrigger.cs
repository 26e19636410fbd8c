using R3;
using Engine.Content;
using Talvik.Entities;
using Talvik.Common.Streams;

namespace Talvik.Barks;

/// <summary>Any hero falls.</summary>
public sealed class PlayerDefeatedTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => ObserveFalls(null);
}
