/*
 * Turns a hero's state, the inventory and the skill tree into models for the hero page, the
 * rank-up screen, the celebration and the popup about a supercharge's modifier. What is open lives
 * in a few current values, where null or false means closed, and the Observe methods build new
 * models when their sources change. The models carry callbacks that write back to those values.
 * The usual path runs from the page to the rank-up screen, through RankUpCharacter to the
 * celebration, and back to the page.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Inventory;
using Talvik.SkillTree;
using Talvik.Stats;
using Talvik.Tooltips;

namespace Talvik.Roster;

// The hero page, the rank-up and its celebration. Whoever leaves one of them opens the next first, so that none is ever missing.
public sealed partial class CharacterService
{
    private readonly CurrentValue<CharacterConfig?> _rankUpScreenCharacter = new(null);
    private readonly CurrentValue<RankUpChange?> _rankUpAnimationData = new(null);

    /// <summary>The rank-up screen leaves with the numbers that the player has agreed to, not with those of the rank after.</summary>
    private bool _isRankingUp;
    /// <summary>
    /// The modifier that the popup explains. Closing the popup lowers only the flag below, so the
    /// node stays until another is clicked.
    /// </summary>
    private readonly CurrentValue<SkillTreeNodeState?> _activeSuperchargeModifier = new(null);
    private readonly CurrentValue<bool> _superchargeModifierInfoScreenVisible = new(false);

    /// <summary>The defence of the foe for whom the hero page tells an ability's damage.</summary>
    private float _usualDefence;

    [Inject] private readonly TooltipService _tooltipService = null!;
    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CharacterSortFilterService _characterSortFilterService = null!;

    /// <summary>What one hit of an ability takes from a target of this defence, or else what one heal gives back.</summary>
    public static AbilityEffectModel? GetAbilityEffectString(float defaultDefence, Ability ability, StatsConfig stats, CharacterState state)
    {
        float attack = stats.GetStatValue(Stat.Attack, state.Rank, state.Level);
        List<AbilityModule> modules = [.. ability.OnHitModules, .. ability.OnCastModules];
        // On-hit modules were listed first, so they win over cast ones. Defence lets 100 /
        // (defence + 100) of the damage through: 0 lets all pass, 100 lets half. With defence 100,
        // attack 40 and a multiplier of 2, the result is 0.5 * 40 * 2 = 40.
        if (modules.OfType<AbilityDamageModule>().FirstOrDefault() is { } damage)
            return new(AbilityEffectType.Damage, 100 / (defaultDefence + 100) * attack * damage.DamageMultplier);
        // Reached only without a damage module. An ability with both kinds of healing tells the
        // single heal.
        if (modules.OfType<AbilityStatBasedHealModule>().Any()) return new(AbilityEffectType.Healing, attack * stats.SingleHealConstant);
        if (modules.OfType<AbilityStatBasedHealOverTimeModule>().Any())
            return new(AbilityEffectType.Healing, attack * stats.GroupHealConstant);
        return null;
    }

    public static SkillTreeNodeModel CreateSkillTreeNodeModel(SkillTreeNodeState node, SkillTreeBranchState branch, int spentSkillPoints) =>
        new(node, branch, spentSkillPoints);

    /// <summary>Whether the player is with a hero: on their page, at their skill tree, at their rank-up or at its celebration.</summary>
    public Observable<bool> ObserveHeroShown() => _upgradeScreenCharacter.CombineLatest(
        _skillTreeService.SelectedSkillTree, _rankUpScreenCharacter, _rankUpAnimationData,
        static (page, tree, rankUp, celebration) => page != null || tree != null || rankUp != null || celebration != null)
        .DistinctUntilChanged();

    /// <summary>None while the page is closed.</summary>
    public Observable<CharacterUpgradeScreenModel?> ObserveUpgradeScreenModel() => WhileOpen(_upgradeScreenCharacter, character =>
        ObserveState(character).CombineLatest(_inventoryService.ObserveItemChange(), _skillTreeService.ObserveAllSkillTreeStates(),
            (state, _, trees) => CreateUpgradeScreen(character, state, trees.GetValueOrDefault(character))));

    /// <summary>None while the screen is closed.</summary>
    public Observable<RankUpScreenModel?> ObserveRankUpScreenModel() => WhileOpen(_rankUpScreenCharacter, character =>
        ObserveState(character).CombineLatest(_inventoryService.ObserveItemChange(), (state, _) => state)
            .Where(_ => !_isRankingUp).Select(state => CreateRankUpScreen(character, state)));

    /// <summary>None while nothing is celebrated.</summary>
    public Observable<RankUpAnimationModel?> ObserveRankUpAnimationModel() =>
        _rankUpAnimationData.Select(change => change == null ? null : CreateCelebration(change));

    /// <summary>The popup of the hero page that explains the supercharge's modifier; none while it is closed.</summary>
    public Observable<SkillTreeNodeInfoModel?> ObserveSuperchargeModifierInfoModel() => WhileOpen(_upgradeScreenCharacter, character =>
        _activeSuperchargeModifier.CombineLatest(_superchargeModifierInfoScreenVisible, _skillTreeService.ObserveAllSkillTreeStates(),
            (node, visible, trees) =>
                visible && node != null && trees.GetValueOrDefault(character) is { } tree && tree.BranchOf(node) is { } branch
                ? Explain(node, new SkillTreeNodeModel(node, branch, tree.SkillPointsSpent))
                : null));

    private SkillTreeNodeInfoModel Explain(SkillTreeNodeState node, SkillTreeNodeModel sign)
    {
        var note = new SkillTreeNodeInfoModel(sign, null, node.Node.AbilityModifiers)
        {
            CloseButtonPressed = () => _superchargeModifierInfoScreenVisible.Value = false,
        };
        if (!sign.IsUnlocked) note.NodeDescription += $"\n\nOpens with {node.Node.SpentSkillPointsRequired} points in the skill tree.";
        return note;
    }

    /// <summary>
    /// Switch drops the stream of the previous hero as soon as another hero or null arrives, so
    /// late changes of the old one cannot reach the new page. The inner Select only widens T to T?,
    /// which gives both branches one type.
    /// </summary>
    private static Observable<T?> WhileOpen<T>(Observable<CharacterConfig?> shown, Func<CharacterConfig, Observable<T>> models) =>
        shown.Select(hero => hero == null ? Observable.Return<T?>(default) : models(hero).Select(T? (model) => model)).Switch();

    /// <summary>
    /// Built anew when the state, the items or the trees change, so amounts and permissions are
    /// read afresh. KnowsRanks looks at the whole roster: an unlocked hero with a rank above 0 or
    /// with tokens is enough, and so is a held item that can replace tokens of any hero, even a
    /// locked one.
    /// </summary>
    private CharacterUpgradeScreenModel CreateUpgradeScreen(CharacterConfig character, CharacterState state, SkillTreeState? tree) =>
        new(character, state, GetTokenAlternatives(character), CanRankUpCharacter(character), CanLevelUpCharacter(character))
        {
            KnowsRanks = AllStates.Any(known => known.Value is { Unlocked: true } and ({ Rank: > 0 } or { Tokens: > 0 })
                || GetTokenAlternatives(known.Key) is { Quantity: > 0 }),
            LevelUpCost = PriceOfNextLevel(character)
                .ConvertAll(cost => new ItemCostModel(cost, _inventoryService.GetItemQuantity(cost.Item!))),
            MissingForLevelUp = TellMissing(PriceOfNextLevel(character)),
            DisplaySkillTree = tree != null,
            CallsForRankUp = _ftueService.ActiveTutorial == null && IsCalledToRankUp(character),
            SkillPointsAvailable = FindPointsToSpend(character),
            LevelUpGain = TellNextLevel(character, state),
            Abilities = CreateAbilityCards(character, state, tree),
            OnElementClicked = _tooltipService.Explain(character.StatsConfig?.Type),
            OnDismissClicked = () => _upgradeScreenCharacter.Value = null,
            OnRankUpClicked = () =>
            {
                // If the page closed first, ObserveHeroShown could find all its sources empty
                // between the two lines and tell false for a moment.
                _rankUpScreenCharacter.Value = character;
                _upgradeScreenCharacter.Value = null;
            },
            OnLevelUpClicked = () => LevelUpCharacter(character),
            OnSkillTreeClicked = () => _skillTreeService.DisplaySkillTree(character),
            OnPreviousClicked = TurnPage(character, -1),
            OnNextClicked = TurnPage(character, 1),
        };

    /// <summary>There is room for all that is missing, or for the places of a single thing.</summary>
    private string? TellMissing(List<InventoryItemQuantity> cost)
    {
        // At a price of 5 with 3 held, 2 are lacking; with 8 held the result is -3 and the item is
        // left out.
        var missing = cost.FindAll(price => Lacking(price) > 0);
        string what = string.Join(" and\n", missing.Select(price => $"{Lacking(price)} {price.Item!.NameOf(Lacking(price))}"));
        return missing.Count switch
        {
            0 => null,
            1 => $"{what} missing:\n{missing[0].Item!.FoundIn}",
            _ => $"{what} missing",
        };

        int Lacking(InventoryItemQuantity price) => price.Quantity - _inventoryService.GetItemQuantity(price.Item!);
    }

    /// <summary>Goes to a neighbour in the list of heroes, and round at its ends.</summary>
    private Action? TurnPage(CharacterConfig character, int step)
    {
        List<CharacterConfig> heroes = [.. _characterSortFilterService.Arrange(AllStates)];
        int place = heroes.IndexOf(character);
        // Adding the count keeps the remainder from going negative: of 5 heroes, place 0 with step
        // -1 gives 4, and place 4 with step 1 gives 0. A hero who is locked or filtered out has
        // place -1 and gets no action, nor does a lone hero.
        return place < 0 || heroes.Count < 2 ? null : () => ShowUpgradeScreen(heroes[(place + step + heroes.Count) % heroes.Count]);
    }

    /// <summary>
    /// Starts with the hero's attacks except basic ones, then adds the tree's shown base skill if
    /// none of them is a supercharge, then what was learnt. The closing sort is stable and puts
    /// false before true, so abilities that the whole roster has move to the end and the rest keep
    /// their order.
    /// </summary>
    private List<AbilityInfoModel> CreateAbilityCards(CharacterConfig character, CharacterState state, SkillTreeState? tree)
    {
        List<Ability?> abilities = [.. character.Attacks.Where(static own => own.Type != AbilityType.BasicAttack)
            .OrderBy(static own => own.Type)];
        if (!abilities.Exists(IsSupercharge) && tree?.BaseSkill.Shown is { } skill) abilities.Add(skill.Node.Ability);
        // Learnt supercharges are left out, as the line above has dealt with them and the tree's
        // skill could get a second card.
        abilities.AddRange(_skillTreeService.GetAbilities(character).Where(static learnt => !IsSupercharge(learnt)));
        // What everybody can do tells nothing of this hero.
        abilities = [.. abilities.OrderBy(ability => AllStates.Keys.All(hero => ability != null && hero.Attacks.Contains(ability)))];

        // ConvertAll keeps the order, so an index found in abilities below also fits cards.
        var cards = abilities.ConvertAll(ability => new AbilityInfoModel(ability, UsualPress.Tell(_usualDefence, ability, character, state))
        {
            OnSkillTreeButton = IsSupercharge(ability) ? () => _skillTreeService.DisplaySkillTree(character) : null,
        });
        if (tree != null && abilities.FindIndex(IsSupercharge) is >= 0 and int index) AddSkills(cards[index], character, tree);
        return cards;

        static bool IsSupercharge(Ability? ability) => ability?.Type == AbilityType.SuperchargeAbility;
    }

    private void AddSkills(AbilityInfoModel card, CharacterConfig character, SkillTreeState tree)
    {
        card.SkillPointsToSpend = FindPointsToSpend(character);
        if (tree.BaseSkill.Shown is { } skill)
            card.SuperchargeAbility = CreateSkillTreeNodeModel(skill, tree.BaseSkill, tree.SkillPointsSpent);
        if (tree.SuperchargeModifier.Shown is not { } modifier) return;
        card.SuperchargeAbilityModifier = CreateSkillTreeNodeModel(modifier, tree.SuperchargeModifier, tree.SkillPointsSpent);
        card.SuperchargeAbilityModifier.ButtonClicked = () =>
        {
            // The node is set before the flag, so that the popup does not open with the modifier
            // that was clicked before.
            _activeSuperchargeModifier.Value = modifier;
            _superchargeModifierInfoScreenVisible.Value = true;
        };
    }

    /// <summary>
    /// The roster already holds the new rank when this is built, so no points are passed as still
    /// to be earned, unlike in TellNextLesson.
    /// </summary>
    private RankUpAnimationModel CreateCelebration(RankUpChange change)
    {
        return new(change.Character, change.NewState, change.PreviousState)
        {
            Lesson = IsGrowthSilent ? null : _skillTreeService.TellLesson(change.Character, earned: 0),
            OnDismissClicked = Leave,
            OnLearnClicked = () =>
            {
                Leave();
                _skillTreeService.ShowLesson(change.Character);
            },
        };

        void Leave()
        {
            ShowUpgradeScreen(change.Character);
            _rankUpAnimationData.Value = null;
        }
    }

    /// <summary>What a hero can learn with the points of their next rank.</summary>
    private SkillTreeNodeInfoModel? TellNextLesson(CharacterConfig character)
    {
        // GetSkillPoints gives the total up to a rank, so the difference is what the next rank
        // alone brings: with 3 points at rank 2 and 5 at rank 3, 2 are passed on. The last rank
        // has no next and gives null.
        int rank = State(character).Rank;
        return character.StatsConfig?.RankConfig is { } ranks && rank < ranks.GetMaxRank()
            ? _skillTreeService.TellLesson(character, ranks.GetSkillPoints(rank + 1) - ranks.GetSkillPoints(rank)) : null;
    }

    private RankUpScreenModel CreateRankUpScreen(CharacterConfig character, CharacterState state)
    {
        bool canRankUp = CanRankUpCharacter(character);
        return new RankUpScreenModel(character, state, canRankUp ? GetTokenAlternatives(character) : null, canRankUp)
        {
            Lesson = TellNextLesson(character),
            Waiting = FindWhoWaits(character).ConvertAll(static other => other.Name),
            OnDismissClicked = () =>
            {
                ShowUpgradeScreen(character);
                _rankUpScreenCharacter.Value = null;
            },
            OnRankUpClicked = () =>
            {
                // RankUpCharacter takes items and changes the state, and either could bring a new
                // model while the screen is still open. The Where in ObserveRankUpScreenModel
                // holds these back while the flag is up.
                _isRankingUp = true;
                if (RankUpCharacter(character))
                {
                    // State(character) is read after the rank-up, while state was captured when
                    // the model was built: going from rank 2 to 3, they hold 3 and 2.
                    _rankUpAnimationData.Value = new RankUpChange(character, State(character), state);
                    _rankUpScreenCharacter.Value = null;
                }
                // Lowered after a refused rank-up as well, since the screen gets no models while
                // the flag is up.
                _isRankingUp = false;
            },
        };
    }
}
