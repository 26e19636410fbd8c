using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Gacha;
using Talvik.Hints;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Summons;
using Talvik.Tooltips;
using Talvik.UI;

namespace Talvik.Rewards;

// Each reward screen is open while its stream holds a model, and runs its callback when it is dismissed.
public sealed partial class RewardService : IDisposable
{
    /// <summary>So many tiles can be read one by one.</summary>
    private const int FewTiles = 6;

    /// <summary>The greatest thing of more than those is alone for as long as so many tiles take to come.</summary>
    private const int TilesBehindGreatest = 8;

    /// <summary>So many tokens of somebody are no cause for a screen of their own.</summary>
    private const int FewTokens = 3;

    private readonly RewardScreen<ChestAnimationModel> _chestAnimation;
    private readonly RewardScreen<ItemAwardScreenModel> _itemAward;
    private readonly RewardScreen<CharacterTokenAwardScreenModel> _tokenAward;
    private readonly RewardScreen<CharacterUnlockScreenModel> _characterUnlock;
    private readonly RewardScreen<SummonUnlockedScreenModel> _summonUnlocked;
    private readonly RewardScreen<RecipeUnlockedScreenModel> _recipeUnlocked;
    private readonly RewardScreen<RewardSummaryModel> _summary;
    private readonly CurrentValue<bool> _sequenceInProgress = new(false);
    private readonly CompositeDisposable _disposables = [];
    private readonly PlayerLevelConfig _playerLevelConfig;

    /// <summary>What is being revealed. Between two of its screens nobody waits for the player, but the sequence goes on.</summary>
    private ItemsAwarded? _revealed;
    private GachaConfig _gachaConfig;
    private PotionCraftingConfig _potionCraftingConfig;
    private HintsConfig _hintsConfig;
    private CombatConfig _combatConfig;

    [Inject] private readonly TooltipService _tooltipService = null!;
    [Inject] private readonly HintService _hintService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly DefeatService _defeatService = null!;

    public RewardService(IConfigService configService, PlayerLevelConfig playerLevelConfig)
    {
        _playerLevelConfig = playerLevelConfig;
        (_chestAnimation, _itemAward, _tokenAward, _summary) = (new(UpdateFlag), new(UpdateFlag), new(UpdateFlag), new(UpdateFlag));
        (_characterUnlock, _summonUnlocked, _recipeUnlocked) = (new(UpdateFlag), new(UpdateFlag), new(UpdateFlag));
        _disposables.Add(configService.ObserveConfig<GachaConfig>().Subscribe(config => _gachaConfig = config));
        _disposables.Add(configService.ObserveConfig<PotionCraftingConfig>().Subscribe(config => _potionCraftingConfig = config));
        _disposables.Add(configService.ObserveConfig<HintsConfig>().Subscribe(config => _hintsConfig = config));
        _disposables.Add(configService.ObserveConfig<CombatConfig>().Subscribe(config => _combatConfig = config));
    }

    public Observable<ChestAnimationModel?> ObserveChestAnimationModel() => _chestAnimation.Models;

    public Observable<ItemAwardScreenModel?> ObserveItemAwardModel() => _itemAward.Models;

    public Observable<CharacterTokenAwardScreenModel?> ObserveCharacterTokenAwardModel() => _tokenAward.Models;

    public Observable<CharacterUnlockScreenModel?> ObserveCharacterUnlockModel() => _characterUnlock.Models;

    public Observable<SummonUnlockedScreenModel?> ObserveSummonUnlockedModel() => _summonUnlocked.Models;

    public Observable<RecipeUnlockedScreenModel?> ObserveRecipeUnlockModel() => _recipeUnlocked.Models;

    public Observable<RewardSummaryModel?> ObserveRewardsModel() => _summary.Models;

    /// <summary>True while a reward screen waits for the player, without a gap between two screens of a sequence.</summary>
    public Observable<bool> ObserveRewardSequenceInProgress() => _sequenceInProgress;

    public void ShowChestAnimation(Template? chestVisual, Action? callback) =>
        _chestAnimation.Show(new ChestAnimationModel { ChestPrefab = chestVisual }, callback);

    public void ShowItemAwardScreen(ItemQuantity reward, Action? callback) => _itemAward.Show(new ItemAwardScreenModel(reward), callback);

    public void ShowTokenAwardedScreen(CharacterConfig character, CharacterState previousState, CharacterState newState, bool cleared,
        Action? callback) =>
        _tokenAward.Show(new CharacterTokenAwardScreenModel(character, previousState, newState, cleared), callback);

    /// <param name="isMet">Whether the newcomer and those at home talk before the page tells the rest.</param>
    public void ShowCharacterUnlockedScreen(CharacterConfig character, Action? callback, bool isMet = false)
    {
        var leaves = _squadService.FindWhoMakesRoom(character, _combatConfig.MaxPartySize);
        _characterUnlock.Show(new CharacterUnlockScreenModel(character)
        {
            PowerLevel = _characterService.PowerOf(character),
            OnElementClicked = _tooltipService.Explain(character.StatsConfig?.Type),
            Hello = isMet ? character.Hello : null,
            TakeAlongClicked = _squadService.CurrentSquadCharacters.Contains(character) ? null : () =>
            {
                _skillTreeService.LearnSupercharge(character);
                _squadService.TakeAlong(character, leaves);
            },
            MakesRoom = leaves?.Name ?? "",
            PowerThatLeaves = leaves == null ? 0 : _characterService.PowerOf(leaves),
        }, callback);
    }

    public void ShowSummonUnlockedScreen(SummonAbility summon, Action? callback)
    {
        var details = new CommonSummonInfoModel(summon) { OnElementClicked = _tooltipService.Explain(summon.SummonModule?.DamageType) };
        _summonUnlocked.Show(new()
        {
            CommonSummonModel = details,
            RevealSound = summon.SummonModule?.Rarity?.RevealSound,
            EquipClicked = summon == _summonService.PlayerSummon ? null : () =>
            {
                _summonService.SetPlayerSummon(summon);
                _summonService.MarkSummonsAsSeen(updateSave: true);
            },
        }, callback);
    }

    public void ShowRecipeUnlockedScreen(PotionRecipe recipe, Action? callback) =>
        _recipeUnlocked.Show(new RecipeUnlockedScreenModel(recipe), callback);

    /// <summary>Shows the summary of an award.</summary>
    /// <param name="cleared">False after a lost run.</param>
    /// <param name="hideOnComplete">Without it the summary stays until <see cref="HideRewardScreens"/>.</param>
    /// <param name="showIfEmpty">Without it an award of nothing runs the callback at once.</param>
    /// <param name="reason">What the player has done for it, where the moment does not tell.</param>
    /// <param name="growing">A hero who can grow now, and to whose page a click leads.</param>
    public void ShowRewardsScreen(ItemsAwarded itemsAwarded, bool cleared, bool hideOnComplete, bool showIfEmpty, Action? callback = null,
        string reason = "", CharacterConfig? growing = null)
    {
        var tiles = Tiles(itemsAwarded, growing);
        bool gainedXp = itemsAwarded.PlayerXp.XpAwarded > 0;
        if (tiles.Count == 0 && !showIfEmpty && !gainedXp)
        {
            callback?.Invoke();
            return;
        }
        if (cleared && tiles.Count > FewTiles) PutGreatestFirst(tiles, growing);
        var hints = _hintService.GetHintsForScreenContext(
            _hintsConfig.FailureScreenContext | _defeatService.Trouble, _hintsConfig.FailureScreenHintNumber);
        _summary.Show(new RewardSummaryModel
        {
            Cleared = cleared,
            Reason = reason.Length == 0 && growing != null ? _characterService.TellGainOfGrowth(growing) : reason,
            GrowText = growing == null ? "" : _characterService.TellGrowth(growing),
            GrowClicked = () => _characterService.ShowNextGrowth(growing!),
            Rewards = tiles,
            Hints = hints.ConvertAll(text => new HintModel { ShowIcon = true, HintText = text }),
            XpReward = gainedXp
                ? new(itemsAwarded.PlayerXp, _playerLevelConfig, _gachaConfig, _potionCraftingConfig, new CtaModel()) : null,
        }, callback, hideOnComplete);
    }

    /// <summary>Shows all that an award has brought, a screen for each, and then its summary. Ends when the player leaves that.</summary>
    /// <param name="onlyNews">Leaves all tokens to the summary: the player has seen them come out of a chest.</param>
    public async Task Reveal(ItemsAwarded awarded, bool cleared, bool hideOnComplete, string reason = "", bool onlyNews = false,
        CharacterConfig? growing = null)
    {
        _revealed = awarded;
        bool isShown = awarded.SummonsUnlocked.Count + awarded.RecipesUnlocked.Count > 0;
        try
        {
            foreach (var (hero, change) in awarded.CharacterStatesChanged)
            {
                if (!change.NewlyUnlocked && (onlyNews || change.Tokens <= FewTokens)) continue;
                isShown = true;
                if (!onlyNews) await Wait.Answer(done => ShowTokenAwardedScreen(hero, change.PreviousState, change.NewState, cleared, done));
                if (change.NewlyUnlocked) await Wait.Answer(done => ShowCharacterUnlockedScreen(hero, done, isMet: true));
            }
            foreach (var summon in awarded.SummonsUnlocked) await Wait.Answer(done => ShowSummonUnlockedScreen(summon, done));
            foreach (var recipe in awarded.RecipesUnlocked) await Wait.Answer(done => ShowRecipeUnlockedScreen(recipe, done));
            // Whoever was to grow may have made room for a newcomer just now.
            if (growing != null && _squadService.Newcomer != null)
                growing = _characterService.FindNextStep(_squadService.CurrentSquadCharacters);
            // Whoever has just said hello needs no second page, nor does a single thing that has had one.
            if (hideOnComplete && growing == null && reason.Length == 0 && awarded.PlayerXp.XpAwarded == 0
                && Tiles(awarded, growing) is { Count: > 0 } tiles
                && (tiles.TrueForAll(static tile => tile.IsIntroduced) || (isShown && tiles.Count == 1))) return;
            await Wait.Answer(done => ShowRewardsScreen(awarded, cleared, hideOnComplete, showIfEmpty: true, done, reason, growing));
        }
        finally // also when a screen fails, or lessons would wait for ever
        {
            if (_revealed == awarded)
            {
                _revealed = null;
                UpdateFlag();
            }
        }
    }

    /// <summary>The tile of something that will be granted at the end of a run.</summary>
    /// <param name="bag">What the player carries already.</param>
    /// <param name="squad">Whose next level it may lead to. Nobody is named who has yet to join.</param>
    public RewardItemModel Preview(ItemQuantity found, IReadOnlyDictionary<Item, int> bag, List<CharacterConfig> squad)
    {
        var (item, quantity) = (found.Item, found.Quantity);
        int carried = bag.GetValueOrDefault(item);
        return item switch
        {
            { Character: { } hero } => TileOf(hero, carried, quantity),
            { Summon: { } summon } => new RewardItemModel(summon),
            { PotionRecipe: { } recipe } => new RewardItemModel(recipe),
            { InventoryItem: { } thing } => TileOf(thing, quantity, _characterService.FindGoal(squad, Held), Held(thing) + quantity),
            _ => new RewardItemModel(new PlayerXpChange { XpAwarded = quantity }, _rewardIconAssets),
        };

        int Held(InventoryItemDefinition thing) => _inventoryService.GetItemQuantity(thing) + bag.GetValueOrDefault(new Item(thing));
    }

    /// <summary>Closes all screens but those of a new summon and a new recipe. Their callbacks are not run.</summary>
    public void HideRewardScreens()
    {
        _chestAnimation.Hide();
        _itemAward.Hide();
        _tokenAward.Hide();
        _characterUnlock.Hide();
        _summary.Hide();
        _revealed = null;
        UpdateFlag();
    }

    public void Dispose() => _disposables.Dispose();

    /// <param name="growing">
    /// Marked as ready to rank up where diplomas stand in for tokens, too. All who have the tokens are, as the chests have said of them.
    /// </param>
    private List<RewardItemModel> Tiles(ItemsAwarded awarded, CharacterConfig? growing)
    {
        var goal = _characterService.FindGoal(_squadService.CurrentSquadCharacters, _inventoryService.GetItemQuantity);
        List<RewardItemModel> tiles =
        [
            .. awarded.CharacterStatesChanged.Select(hero =>
                new RewardItemModel(hero.Character, hero.Change.PreviousState, hero.Change.NewState)
                {
                    IsIntroduced = hero.Change.NewlyUnlocked && _revealed == awarded,
                    IsCalled = hero.Character == growing && hero.Change.PreviousState.Unlocked && _characterService.CanRankUpCharacter(growing),
                }),
            .. awarded.SummonsUnlocked.Select(summon => new RewardItemModel(summon)),
            .. awarded.RecipesUnlocked.Select(recipe => new RewardItemModel(recipe)),
            .. awarded.InventoryItemsAdded.Select(items => Tile(items.Key, items.Value)),
        ];
        for (int i = 0; i < tiles.Count; i++) tiles[i].RewardIndex = i;
        return tiles;

        RewardItemModel Tile(InventoryItemDefinition item, int quantity)
        {
            int held = _inventoryService.GetItemQuantity(item);
            var tile = TileOf(item, quantity, goal, held);
            if (item.Currency && growing != null && _characterService.IsNextStepALevel(growing)
                && _characterService.NextLevelOf(growing).PriceIn(item) > 0) tile.Use = LevelOf(growing);
            if (awarded.Counted is var (quest, before, after) && quest.Collects(new Item(item))) tile.Lead(quest, before, after);
            return tile;
        }
    }

    /// <summary>Where nothing is new, what counts is who can grow by it: the button below leads there. Nobody stands there twice.</summary>
    private void PutGreatestFirst(List<RewardItemModel> tiles, CharacterConfig? growing)
    {
        var greatest = tiles.MaxBy(static tile => tile.Worth)!;
        if (!greatest.IsNews && growing != null)
        {
            var now = _characterService.State(growing);
            greatest = tiles.Find(tile => tile.Layout == RewardItemModel.RewardLayout.Character && tile.Name == growing.Name)
                ?? new RewardItemModel(growing, now, now);
            (greatest.IsCalled, greatest.Call) = (true, _characterService.TellReadiness(growing));
        }
        greatest.IsGreatest = true;
        tiles.Remove(greatest);
        for (int i = 0; i < tiles.Count; i++) tiles[i].RewardIndex = i + TilesBehindGreatest;
        greatest.RewardIndex = 0;
        tiles.Insert(0, greatest);
    }

    /// <summary>Whoever will join at the end of the run shows already how strong they will be.</summary>
    private RewardItemModel TileOf(CharacterConfig hero, int carried, int quantity)
    {
        var now = _characterService.State(hero);
        var then = IsSquadFull && _characterService.CanUnlockCharacter(hero, carried + quantity)
            ? _characterService.CaughtUp(hero, _squadService.CurrentSquadCharacters) : now;
        return new(hero, now with { Tokens = With(carried) }, then with { Tokens = With(carried + quantity) }) { IsSecret = true };

        // What is left over when somebody comes home counts for their next rank.
        int With(int more) => now.Tokens + (now.Unlocked ? more : Math.Min(more, _characterService.TokensToComeHome(hero)));
    }

    /// <summary>An item leads to the next level if that lacks it, and an ingredient to its potion.</summary>
    /// <param name="held">How many there are with these.</param>
    private RewardItemModel TileOf(InventoryItemDefinition item, int quantity, LevelGoal? goal, int held)
    {
        var tile = new RewardItemModel(item, quantity) { Goal = _potionCraftingService.FindPotion(item)?.Icon };
        if (goal?.PriceIn(item) is { } price && goal.Held(item) < price)
            tile.Lead(LevelOf(goal.Hero), held - quantity, held, price);
        return tile;
    }

    private static string LevelOf(CharacterConfig hero) => $"to level up {hero.Name}";

    private void UpdateFlag()
    {
        bool awaits = _revealed != null || _chestAnimation.AwaitsPlayer || _itemAward.AwaitsPlayer || _tokenAward.AwaitsPlayer
            || _characterUnlock.AwaitsPlayer || _summonUnlocked.AwaitsPlayer || _recipeUnlocked.AwaitsPlayer || _summary.AwaitsPlayer;
        if (awaits != _sequenceInProgress.Value) _sequenceInProgress.Value = awaits;
    }
}
