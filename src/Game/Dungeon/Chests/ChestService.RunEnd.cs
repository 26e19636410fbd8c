using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Quests;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Chests;

public sealed partial class ChestService
{
    private readonly Event<Unit> _dungeonFinished = new();
    private readonly CurrentValue<DungeonResultAnimationModel?> _dungeonResultAnimationModel = new(null);
    private readonly CurrentValue<ReviveScreenContext?> _reviveScreenContext = new(null);
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly PotionsService _potionsService = null!;
    private int _timesRevived, _reviveLimit;
    private bool _revivesEnabled;

    /// <summary>Whether what a cleared run pays lay in its last chest.</summary>
    private bool _isPaid;

    /// <summary>How the last run has ended. Nothing is awarded yet while a revive can be bought.</summary>
    private (bool Cleared, QuestEntryContainerModel? Quest, ItemsAwarded? Awarded) _ending;

    /// <summary>Tells of the quest that the run has fulfilled, if any.</summary>
    private string? _questDone;

    /// <summary>Whom the run has beaten for the first time, if anybody.</summary>
    private EnemyConfig? _newlyBeaten;

    /// <summary>
    /// A revive has to be a choice. Gems pile up along the journey, so it costs more every second realm level, and each further one of a run as
    /// much again.
    /// </summary>
    private int ReviveWorth => _dungeonService.CurrentDungeon is { } realm
        ? (1 + _dungeonService.GetDungeonState(realm).EvolutionLevel / 2) * (1 + _timesRevived) : 1;

    /// <summary>Who has come along.</summary>
    internal List<CharacterConfig> Squad => [.. (_partyService.LocalPlayerPartyValue?.Members ?? []).Select(static member => member.Config)];

    public Observable<Unit> ObserveDungeonFinished => _dungeonFinished;

    public Observable<DungeonResultAnimationModel?> ObserveDungeonResultAnimationModel() => _dungeonResultAnimationModel;

    public Observable<DungeonReviveScreenModel?> ObserveReviveModel()
    {
        var price = _configService.ObserveConfig<CombatConfig>().Select(config => config.ReviveCost is { Item: { } item } cost
            ? _inventoryService.ObserveItemQuantity(item).Select(owned => (Cost: cost, Owned: owned))
            : Observable.Return((Cost: config.ReviveCost, Owned: 0))).Switch();
        return _reviveScreenContext.CombineLatest(price, (context, now) =>
        {
            if (context == null) return null;
            var cost = now.Cost with { Quantity = now.Cost.Quantity * ReviveWorth };
            return new DungeonReviveScreenModel
            {
                ReviveCost = new ItemCostModel(cost.Item!, cost.Quantity, now.Owned),
                CurrentLoot = CreateLootEntries(),
                OnRevive = () => Answer(context, cost),
                OnDismiss = () => Answer(context, price: null),
            };
        });
    }

    public void EnableRevives(bool enabled) => _revivesEnabled = enabled;

    /// <summary>Puts what a cleared run pays into its last chest: nobody wonders then where it came from.</summary>
    /// <param name="found">What else lies in that chest.</param>
    public List<ItemQuantity> FillLastChest(List<ItemQuantity> found)
    {
        List<ItemQuantity> loot = [.. found, .. DrawPay(found)];
        return _dungeonService.CurrentWorld == null ? loot // nobody has heard of ranks yet
            : new Trophy(_characterService, _currentLoot).PutInto(loot, Squad);
    }

    /// <summary>Awards what the run has earned. <see cref="ShowDungeonResult"/> then shows it.</summary>
    public void DungeonFinished(bool cleared)
    {
        _dungeonFinished.Publish(Unit.Default); // loot in flight reports itself here
        var quest = CreateQuestRow(); // before the run is recorded
        _newlyBeaten = cleared ? FindUnbeatenBoss() : null;
        bool mayRevive = !cleared && _revivesEnabled && _timesRevived < _reviveLimit;
        _ending = (cleared, quest, mayRevive ? null : Award(cleared));
    }

    /// <returns>True when the player has paid for a revive, false after the last screen.</returns>
    public async Task<bool> ShowDungeonResult()
    {
        _currentLootScreenVisible.Value = false;
        var (cleared, quest, awarded) = _ending;
        await Wait.Answer(done => _dungeonResultAnimationModel.Value = TakePhoto(cleared, quest, done));
        _dungeonResultAnimationModel.Value = null;
        if (awarded == null)
        {
            if (await Wait.Answer<bool>(answer => _reviveScreenContext.Value = new ReviveScreenContext(answer)))
            {
                _timesRevived++;
                return true;
            }
            awarded = Award(cleared);
            _reviveScreenContext.Value = null;
        }
        var growing = !cleared ? null
            : _characterService.FindNextStep(Squad, helped: awarded.CharacterStatesChanged.ConvertAll(static hero => hero.Character));
        string reason = TellPrize(awarded) ?? _questDone // the button below tells who can grow
            ?? (cleared && growing == null ? _characterService.TellNextGoal(Squad) : "");
        await _rewardService.Reveal(awarded, cleared, hideOnComplete: false, reason, onlyNews: true, growing); // the chests have shown all
        return false;
    }

    public void HideRewardSummary()
    {
        _dungeonResultAnimationModel.Value = null;
        _reviveScreenContext.Value = null;
        _rewardService.HideRewardScreens();
    }

    /// <param name="price">None when the player goes home instead.</param>
    private void Answer(ReviveScreenContext offer, InventoryItemQuantity? price)
    {
        if (_reviveScreenContext.Value != offer) return; // it is fading out
        if (price is not { } cost) offer.Answer(false);
        else if (_inventoryService.RemoveItem(cost, updateSave: true)) offer.Answer(true);
    }

    /// <summary>
    /// A cleared run pays its loot and something for the end. A lost one pays only a little comfort. Both hand in the quest if it is fulfilled:
    /// players come home with all that they have won, and spend it as they like.
    /// </summary>
    private ItemsAwarded Award(bool cleared)
    {
        var realm = _dungeonService.CurrentDungeon;
        var loot = cleared ? CurrentLoot : [];
        loot.AddRange(cleared ? DrawPay([]) : realm?.FailureRewards?.DropLoot(loot) ?? []);
        _questDone = null;
        (RealmQuest, float, float)? counted = null;
        if (_dungeonService.IsInRun && realm != null) // a floor of the tower ends here too
        {
            float before = _dungeonService.GetDungeonState(realm).QuestProgress;
            _dungeonService.RecordResult(cleared);
            float after = _dungeonService.GetDungeonState(realm).QuestProgress; // a lost run may have counted for nothing
            if (after > before && _dungeonService.ActiveRealmQuestProgress.Quest is { } active) counted = (active, before, after);
            if (_dungeonService.HandIn(realm) is { } quest)
            {
                loot.InsertRange(0, quest.Rewards.Select(static reward => new ItemQuantity(reward)));
                counted = null; // it needs no more of them
                if (quest.Rewards.Count == 0 || _dungeonService.FindNewPath(realm) != null) // the photo has shown all other pay
                    _questDone = _dungeonService.TellDone(quest, realm);
            }
        }
        _potionsService.ForgetDrunk();
        var awarded = _rewardService.AwardItems(loot, updateSave: true);
        awarded.Counted = counted;
        return awarded;
    }

    /// <summary>It is drawn once, for the last chest or in the end.</summary>
    private List<ItemQuantity> DrawPay(List<ItemQuantity> found)
    {
        if (_isPaid) return [];
        _isPaid = true;
        return _dungeonService.CurrentDungeon?.CompletionRewards?.DropLoot([.. CurrentLoot, .. found]) ?? [];
    }

    private EnemyConfig? FindUnbeatenBoss() =>
        _dungeonService is { IsInRun: true, CurrentDungeon: { } realm } && _dungeonService.GetDungeonState(realm).TimesCompleted == 0
            ? realm.DungeonData.Boss : null;

    /// <summary>Great bosses keep things that nobody else has, and part with them when they are first beaten.</summary>
    private string? TellPrize(ItemsAwarded awarded)
    {
        List<string?> prizes =
        [
            .. awarded.CharacterStatesChanged.Where(static hero => hero.Change.NewlyUnlocked).Select(static hero => hero.Character.Name),
            .. awarded.SummonsUnlocked.Select(static summon => summon.SummonModule?.SummonName),
            .. awarded.RecipesUnlocked.Select(static recipe => recipe.Name),
        ];
        return _newlyBeaten == null || prizes.Count == 0 ? null : $"{_newlyBeaten.Name} is beaten! New: {string.Join(", ", prizes)}";
    }

    private DungeonResultAnimationModel TakePhoto(bool cleared, QuestEntryContainerModel? quest, Action done) => new()
    {
        Cleared = cleared,
        CharacterTemplates = [.. Squad.Select(static hero => hero.VisualsTemplate).OfType<Template>()],
        Arrangement = _dungeonService.CurrentDungeon is { } realm ? _dungeonService.GetDungeonState(realm).TimesCompleted : 0,
        Quests = quest == null ? [] : [quest],
        Clue = _newlyBeaten?.Clue ?? "",
        OnFinished = done,
    };

    /// <summary>As the room has told it: a count that began anew would look as if it had been lost.</summary>
    private QuestEntryContainerModel? CreateQuestRow()
    {
        var (quest, progress) = _dungeonService.ActiveRealmQuestProgress;
        if (quest == null || _dungeonService.CurrentDungeon is not { } realm) return null;
        var state = _dungeonService.GetDungeonState(realm);
        return QuestEntryContainerModel.Create(
            quest, progress, progress, QuestState.Active, state.EvolutionLevel,
            _dungeonThemeService.GetLinkedThemes(realm.DungeonDefinition.Theme));
    }

    /// <param name="Answer">Told whether the player has paid for a revive.</param>
    private sealed record ReviveScreenContext(Action<bool> Answer);
}
