using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Encounters;

namespace Talvik.Navigation;

/// <summary>Leads the party from node to node: as soon as one is done, it goes on to the next.</summary>
public sealed partial class NavigationService : IDisposable
{
    private readonly CurrentValue<PartyNavNode?> _activePartyNode = new(null);
    private readonly IDisposable _watch;

    public NavigationService(EncounterService encounterService) => _watch = _activePartyNode
        .Where(static node => node.Exists())
        .Select(static node => node!.ObserveNodeCompleted.Select(completed => (Node: node, Completed: completed))).Switch()
        .CombineLatest(encounterService.ObserveEventComplete, static (now, eventComplete) => (now.Node, IsDone: now.Node.NodeType == PartyNodeType.Event ? eventComplete : now.Completed))
        .Subscribe(now =>
        {
            if (now.IsDone) OnNodeCompleteTask(now.Node).Detach();
        });

    /// <summary>Where the party goes or stands.</summary>
    public Observable<PartyNavNode?> ObserveActivePartyNode => _activePartyNode;

    public void SetActivePartyNode(PartyNavNode? node) => _activePartyNode.Value = node;

    public async Task OnNodeCompleteTask(PartyNavNode node)
    {
        await Wait.EndOfFrame();
        if (node == _activePartyNode.Value && !node.IsDestroyed) ChooseNext(node);
    }

    public void Dispose() => _watch.Dispose();
}
