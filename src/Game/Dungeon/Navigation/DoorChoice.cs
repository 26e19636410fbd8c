using R3;
using Talvik.Encounters;

namespace Talvik.Navigation;

// STAND-IN: where there are several doors, the player chooses one when all loot is picked up; each choice is told
public sealed partial class NavigationService
{
    public Observable<(PartyNavNode Node, EncounterConfig? Encounter)> ObserveNodeChosen { get; } = Observable.Never<(PartyNavNode, EncounterConfig?)>();

    private void ChooseNext(PartyNavNode node)
    {
        if (node.ConnectedNodes is [var next, ..]) SetActivePartyNode(next);
    }
}
