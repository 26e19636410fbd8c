using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Encounters;

namespace Talvik.Navigation;

/// <summary>Leads the party from node to node: as soon as one is done, it goes on to the next.</summary>
public sealed class NavigationService : IDisposable
{
    private readonly CurrentValue<PartyNavNode?> _activePartyNode = new(null);
    private readonly IDisposable _watch;

    public NavigationService(EncounterService encounterService) => _watch = _activePartyNode
        .Where(static node => !EngineObjectUtils.IsNull(node))
        .Select(static node => node!.ObserveNodeCompleted.Select(completed => (Node: node, Completed: completed))).Switch()
        .CombineLatest(encounterService.ObserveEventComplete, static (now, eventComplete) => (now.Node, IsDone: now.Node.NodeType == PartyNodeType.Event ? eventComplete : now.Completed))
        .Subscribe(now =>
        {
            if (now.IsDone) OnNodeCompleteTask(now.Node).Detach();
        });

    /// <summary>Where the party goes or stands.</summary>
    public Observable<PartyNavNode?> ObserveActivePartyNode => _activePartyNode;

    // STAND-IN: the node and the room behind it, each time the player has chosen a door
    public Observable<(PartyNavNode Node, EncounterConfig? Encounter)> ObserveNodeChosen { get; } = Observable.Never<(PartyNavNode, EncounterConfig?)>();

    public void SetActivePartyNode(PartyNavNode? node) => _activePartyNode.Value = node;

    public async Task OnNodeCompleteTask(PartyNavNode node)
    {
        await Wait.EndOfFrame();
        if (node != _activePartyNode.Value || node.IsDestroyed) return;
        // STAND-IN: where there are several doors, the player chooses one when all loot is picked up
        if (node.ConnectedNodes is [var next, ..]) SetActivePartyNode(next);
    }

    public void Dispose() => _watch.Dispose();
}
