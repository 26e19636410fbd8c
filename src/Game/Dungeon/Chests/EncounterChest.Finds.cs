using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using Talvik.Parties;
using Talvik.Treats;

namespace Talvik.Chests;

public sealed partial class EncounterChest
{
    /// <summary>Seconds after which the first of several finds is taken if the player does not choose.</summary>
    [Authored] private float _choiceTime = 20;

    /// <summary>All that it may hold besides its loot.</summary>
    [Authored] private Treat[] _treats = [];
    [Authored] private Sprite? _lunch;

    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>Until the player has taken one. Nobody has to wait for auto-play.</summary>
    private async Task LetChoose(List<Find> finds)
    {
        Find? taken = null;
        double end = GameTime.Seconds + (_navigationService.ChoosesByItself ? _readTime + finds.Count * _cardReadTime : _choiceTime);
        _chestService.ShowLoot(new ShownLootModel(static () => { }, finds.ConvertAll(find => new FindModel(find, () => taken = find))));
        await Wait.Until(() => taken != null || IsDestroyed || GameTime.Seconds >= end);
        _chestService.ShowLoot(null);
        if (IsDestroyed) return;
        taken ??= finds[0];
        _encounterService.ModifyLootAmountInScene(taken.Helped.Count - 1); // one was counted before anybody knew which
        foreach (var (i, hero) in taken.Helped.Index())
            Throw(_fallbackLootRarityPrefab, (float)i / taken.Helped.Count, tile: null, []).SetFind(taken, hero);
        GoOn();
    }
}
