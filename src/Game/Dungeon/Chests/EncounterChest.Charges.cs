using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Encounters;
using Talvik.Parties;
using Talvik.Rewards;

namespace Talvik.Chests;

public sealed partial class EncounterChest
{
    /// <summary>Seconds after which the first of several finds is taken if the player does not choose.</summary>
    [Authored] private float _choiceTime = 20;

    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>For the next fight, and in every run: treasure makes a hero's supercharge ready, and a mini-boss rather the summon.</summary>
    private List<RewardItemModel> FindCharges(EncounterConfig room) =>
        room is { Type: EncounterType.Treasure or EncounterType.MiniBoss } && _partyService.LocalPlayerPartyValue is { } party
            ? [.. party.FindCharges(summonFirst: room.Type == EncounterType.MiniBoss).Take(LootCards.MostChoices)
                .Select(static ready => new RewardItemModel(ready))] : [];

    /// <summary>Until the player has taken one, or has read all that a grand chest gives. Nobody has to wait for auto-play.</summary>
    private async Task LetChoose(List<RewardItemModel> charges)
    {
        bool isChoice = charges.Count > 1 && !_isGrand;
        var pieces = charges.Select((charge, i) =>
        {
            var piece = Throw(_fallbackLootRarityPrefab, (float)i / charges.Count, charge, charges);
            piece.SetCharge(charge.Ready!, isTaken: i == 0 || !isChoice);
            return piece;
        }).ToList();
        EncounterLoot? taken = null;
        double end = GameTime.Seconds
            + (isChoice && !_navigationService.ChoosesByItself ? _choiceTime : _readTime + charges.Count * _cardReadTime);
        _chestService.ShowLoot(isChoice ? new ShownLootModel(static () => { }, pieces.ConvertAll<Action>(piece => () => taken = piece))
            : new ShownLootModel(() => taken = pieces[0], Choices: []));
        await Wait.Until(() => taken != null || IsDestroyed || pieces.TrueForAll(static piece => piece.IsDestroyed) || GameTime.Seconds >= end);
        _chestService.ShowLoot(null);
        taken ??= pieces[0];
        foreach (var piece in pieces.Where(static piece => !piece.IsDestroyed))
            if (piece == taken || !isChoice) piece.Take();
            else piece.Leave();
        GoOn();
    }
}
