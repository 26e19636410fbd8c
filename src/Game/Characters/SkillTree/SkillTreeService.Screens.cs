/*
 * Drives a hero's skill tree screen and its purchase and reset popups from a few observable
 * values. Opening methods and click callbacks set these values, and the Observe methods combine
 * them into models, or into null while a screen is closed. The models carry callbacks that write
 * to the same values, so a click leads to a new model. Buying and resetting check the state again
 * at the click, because a model may be older than the state it acts on.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Inventory;
using Talvik.Roster;

namespace Talvik.SkillTree;

// The tree of one hero, and its two popups.
public sealed partial class SkillTreeService
{
    /// <summary>
    /// Null means that the tree is closed.
    /// </summary>
    private readonly CurrentValue<CharacterConfig?> _activeCharacter = new(null);
    /// <summary>
    /// Keeps its node when the popup closes or the hero changes; _purchaseVisible decides whether
    /// it is shown.
    /// </summary>
    private readonly CurrentValue<SkillTreeNodeState?> _activeNode = new(null);
    /// <summary>
    /// The last of these is true while the popup lingers after a purchase. It blocks further
    /// buying, and as a source of the purchase model it has the button worked out anew when it
    /// changes.
    /// </summary>
    private readonly CurrentValue<bool> _purchaseVisible = new(false), _resetVisible = new(false), _postPurchaseFlowActive = new(false);

    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject("skillTreeResetCost")] private readonly InventoryItemQuantity _resetCost;

    /// <summary>The hero whose tree is open.</summary>
    public Observable<CharacterConfig?> SelectedSkillTree => _activeCharacter;
    public Observable<SkillTreeNodeState?> SelectedSkillTreeNode => _activeNode;

    /// <summary>Whether either popup is open.</summary>
    public Observable<bool> ExtraScreensVisible =>
        _purchaseVisible.CombineLatest(_resetVisible, static (purchase, reset) => purchase || reset);

    /// <summary>Opens a hero's tree; none closes it.</summary>
    public void DisplaySkillTree(CharacterConfig? character)
    {
        // Popups close before the hero changes, so that none is built for the new hero from the
        // old one's choice.
        _purchaseVisible.Value = _resetVisible.Value = false;
        _activeCharacter.Value = character;
        if (character != null) _stateChanged.Publish(character);
    }

    /// <summary>Opens a hero's tree at the skill that their points are best spent on.</summary>
    public void ShowLesson(CharacterConfig character)
    {
        // Has to come first, as it hides the popup that is opened below. If no skill is found, the
        // tree stays open without one.
        DisplaySkillTree(character);
        if (FindBestSkill(character, earned: 0) is not { } skill) return;
        _activeNode.Value = skill.Shown;
        _purchaseVisible.Value = true;
    }

    /// <summary>What a hero can learn once they have earned so many more points. None where everything is learnt.</summary>
    public SkillTreeNodeInfoModel? TellLesson(CharacterConfig character, int earned)
    {
        if (FindBestSkill(character, earned) is not { } skill) return null;
        // Relies on FindBestSkill returning only a skill that still has an unlearnt level.
        var next = skill.Nodes.Find(static node => !node.Unlocked)!;
        // Passes the level's own requirement as the points spent, so IsUnlocked comes out true
        // (say 5 >= 5) and the sign looks learnable whatever has really been spent.
        return new(new SkillTreeNodeModel(next, skill, next.Node.SpentSkillPointsRequired), next.Node.Ability, next.Node.AbilityModifiers)
        {
            Promise = skill.Nodes[0].Node.Promise, // later levels do more of the same
        };
    }

    /// <summary>None while the tree is closed.</summary>
    public Observable<SkillTreeModel?> ObserveSkillTreeViewModel() => _activeCharacter.CombineLatest(ObserveAllSkillTreeStates(),
        (character, _) => character != null && Find(character) is { } tree ? CreateTree(character, tree) : null);

    /// <summary>None while the popup is closed.</summary>
    public Observable<SkillTreeNodePurchaseModel?> ObserveSkillTreeNodePurchaseInformation() =>
        _activeNode.CombineLatest(_activeCharacter, _purchaseVisible, _postPurchaseFlowActive,
            (node, character, visible, _) => visible && node != null && character != null ? CreatePurchase(character, node) : null);

    /// <summary>None while the popup is closed.</summary>
    public Observable<SkillTreeResetModel?> ObserveSkillTreeResetModel() =>
        _activeCharacter.CombineLatest(_resetVisible, (character, visible) => character == null || !visible ? null : new SkillTreeResetModel
        {
            CostIcon = _resetCost.Item?.Icon,
            CostAmount = _resetCost.Quantity,
            CanAfford = _inventoryService.HasItems(_resetCost),
            UpgradeButtonPressed = () => BuyReset(character),
            CloseButtonPressed = () => _resetVisible.Value = false,
        });

    /// <param name="selectable">A click on the sign opens the purchase popup.</param>
    public SkillTreeNodeModel CreateSkillTreeNodeModel(SkillTreeNodeState node, SkillTreeBranchState branch, int spentPoints,
        bool selectable) =>
        new(node, branch, spentPoints)
        {
            ButtonClicked = !selectable ? null : () =>
            {
                // The node is set before the popup is shown, so that it doesn't open on the skill
                // chosen before.
                _activeNode.Value = node;
                _purchaseVisible.Value = true;
            },
        };

    /// <summary>Leaves the purchase popup open for some seconds, in which nothing more can be bought.</summary>
    public async Task NodePurchased(float delay)
    {
        // Remembered before the wait, to tell afterwards whether the same skill is still chosen.
        var bought = _activeNode.Value;
        _postPurchaseFlowActive.Value = true;
        await Wait.Seconds(delay);
        if (_activeNode.Value == bought) _purchaseVisible.Value = false; // the player may have gone on to another skill
        // Lifts the block on buying, also for a popup that has moved on to another skill.
        _postPurchaseFlowActive.Value = false;
    }

    /// <summary>
    /// Branches without a level to show give no sign, and passive ones among them drop out of the
    /// list.
    /// </summary>
    private SkillTreeModel CreateTree(CharacterConfig character, SkillTreeState tree)
    {
        return new SkillTreeModel
        {
            SuperchargeAbility = Sign(tree.BaseSkill),
            PassiveBranches = [.. tree.Branches.Select(Sign).OfType<SkillTreeNodeModel>()],
            SuperchargeModifier = Sign(tree.SuperchargeModifier),
            AvailablePoints = GetSkillPoints(character),
            InvestedPoints = tree.SkillPointsSpent,
            ResetSkillTree = () => (_resetVisible.Value, _purchaseVisible.Value) = (true, false),
            CloseScreen = () => DisplaySkillTree(null),
            CloseNote = () => _purchaseVisible.Value = false,
        };

        // Builds the main sign of a skill and a smaller one for each level. They share one click
        // action, so a click on any level opens the popup for the shown level.
        SkillTreeNodeModel? Sign(SkillTreeBranchState branch)
        {
            if (branch.Shown is not { } shown) return null;
            var sign = CreateSkillTreeNodeModel(shown, branch, tree.SkillPointsSpent, selectable: true);
            // Each level's sign gets its own number in place of the branch's progress: with two of
            // three learnt they read 1, 2 and 0.
            sign.Levels = new SkillTreeBranchModel
            {
                Nodes = [.. branch.Nodes.Select((node, index) => new SkillTreeNodeModel(node, branch, tree.SkillPointsSpent)
                {
                    Level = node.Unlocked ? index + 1 : 0,
                    ButtonClicked = sign.ButtonClicked,
                })],
            };
            return sign;
        }
    }

    /// <summary>The words are those of the level that is shown. Price and requirement are those of the level to be bought.</summary>
    private SkillTreeNodePurchaseModel? CreatePurchase(CharacterConfig character, SkillTreeNodeState shown)
    {
        // Also null when the chosen node belongs to another hero's tree, which can happen because
        // _activeNode outlives a change of hero.
        if (Find(character) is not { } tree || tree.BranchOf(shown) is not { } branch) return null;
        var next = branch.Nodes.Find(static node => !node.Unlocked);
        // With everything learnt, the shown level fills in price and requirement, while both
        // checks below stay false and the missing next level keeps the button off.
        var offered = (next ?? shown).Node;
        // With 3 points spent and 5 required this is true; at exactly 5 it is false.
        bool needsMore = next != null && tree.SkillPointsSpent < offered.SpentSkillPointsRequired;
        bool isTooDear = next != null && GetSkillPoints(character) < offered.Cost;
        return new SkillTreeNodePurchaseModel(CreateSkillTreeNodeModel(shown, branch, tree.SkillPointsSpent, selectable: false), shown.Node)
        {
            NodeCost = offered.Cost,
            SkillPointsRequired = offered.SpentSkillPointsRequired,
            NeedsMoreInvested = needsMore,
            IsTooDear = isTooDear,
            CanEarnMore = _characterService.State(character).Rank < character.StatsConfig?.RankConfig?.GetMaxRank(),
            PurchaseEnabled = next != null && !needsMore && !isTooDear && !_postPurchaseFlowActive.Value,
            ConfirmButtonPressed = delay => BuyNode(character, next, delay),
            CloseButtonPressed = () => _purchaseVisible.Value = false,
        };
    }

    /// <summary>
    /// The callback holds the level that was next when the model was built. A second click finds it
    /// unlocked, or the block still on, and buys nothing.
    /// </summary>
    private void BuyNode(CharacterConfig character, SkillTreeNodeState? next, float delay)
    {
        if (next is not { Unlocked: false } || _postPurchaseFlowActive.Value) return;
        UnlockNode(character, next.Node);
        // Success is read from the node itself: if UnlockNode left it locked, the popup stays as
        // it is and no delay starts.
        if (!next.Unlocked) return;
        // Must precede NodePurchased, which remembers the active node and closes the popup only if
        // that is unchanged. That method sets its block before its first wait, so it holds by the
        // time this one returns.
        _activeNode.Value = next;
        NodePurchased(delay).Detach();
    }

    /// <summary>
    /// Visibility is tested first, so a late click on a closed popup costs nothing. The skills are
    /// reset only once the price has been taken.
    /// </summary>
    private void BuyReset(CharacterConfig character)
    {
        if (!_resetVisible.Value || !_inventoryService.RemoveItem(_resetCost, updateSave: false)) return;
        ResetSkillTree(character);
        _resetVisible.Value = false;
    }
}
