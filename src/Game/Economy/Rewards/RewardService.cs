using Engine.Diagnostics;
using Engine.Injection;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;

namespace Talvik.Rewards;

/// <summary>The one road by which rewards reach the player. This half grants them, the other shows them.</summary>
public sealed partial class RewardService
{
    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SummonService _summonService = null!;
    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;
    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly SkillTreeService _skillTreeService = null!;

    /// <summary>Whoever joins and finds all seats taken has to be worth one at once.</summary>
    private bool IsSquadFull => _squadService.CurrentSquadCharacters.Count >= _combatConfig.MaxPartySize;

    /// <summary>Grants everything. A hero who is not found yet joins as soon as the tokens suffice.</summary>
    public ItemsAwarded AwardItems(IEnumerable<ItemQuantity> rewards, bool updateSave)
    {
        var awarded = new ItemsAwarded();
        (awarded.PlayerXp.PreviousXp, awarded.PlayerXp.PreviousLevel) = (_playerService.PlayerXp, _playerService.PlayerLevel);
        var heroesBefore = new OrderedDictionary<CharacterConfig, CharacterState>();
        foreach (var reward in rewards) Award(reward, awarded, heroesBefore);
        foreach (var (hero, before) in heroesBefore)
        {
            if (!before.Unlocked && _characterService.UnlockCharacter(hero, updateSave: false) && IsSquadFull)
                _characterService.CatchUp(hero, _squadService.CurrentSquadCharacters);
            awarded.CharacterStatesChanged.Add((hero, new CharacterStateChange(before, _characterService.State(hero))));
        }
        if (heroesBefore.Count > 0) _characterService.LastHelped = awarded.CharacterStatesChanged.MaxBy(static hero => hero.Change.Tokens).Character;
        awarded.CharacterStatesChanged.Sort(CharacterPriority);
        (awarded.PlayerXp.NewXp, awarded.PlayerXp.NewLevel) = (_playerService.PlayerXp, _playerService.PlayerLevel);
        if (updateSave) _saveService.Save();
        return awarded;
    }

    /// <summary>Grants and saves a purchase or a claim, and shows its summary.</summary>
    /// <param name="reason">What it is for, where the moment does not tell.</param>
    public void AwardAndShow(IEnumerable<ItemQuantity> rewards, string reason = "") =>
        ShowRewardsScreen(AwardItems(rewards, updateSave: true), cleared: true, hideOnComplete: true, showIfEmpty: true, reason: reason);

    /// <summary>New heroes first, then those who can now rank up, then those not found yet; among equals the rarer and richer.</summary>
    public static int CharacterPriority(
        (CharacterConfig Character, CharacterStateChange Change) a, (CharacterConfig Character, CharacterStateChange Change) b)
    {
        int order = Key(a.Character, a.Change).CompareTo(Key(b.Character, b.Change));
        return order != 0 ? order : string.Compare(a.Character.Name, b.Character.Name, StringComparison.InvariantCulture);

        static (int, int, int) Key(CharacterConfig hero, CharacterStateChange change) =>
            (PriorityClass(hero, change), -(hero.Rarity?.Order ?? 0), -change.NewState.Tokens);
    }

    private static int PriorityClass(CharacterConfig hero, CharacterStateChange change)
    {
        if (!change.PreviousState.Unlocked) return change.NewlyUnlocked ? 0 : 2;
        int? cost = hero.StatsConfig?.RankConfig?.GetRank(change.NewState.Rank + 1)?.TokenCost;
        return cost > change.PreviousState.Tokens && cost <= change.NewState.Tokens ? 1 : 3;
    }

    private void Award(ItemQuantity reward, ItemsAwarded awarded, OrderedDictionary<CharacterConfig, CharacterState> heroesBefore)
    {
        switch (reward.Item)
        {
            case { Type: ItemType.InventoryItem, InventoryItem: { } item }:
                _inventoryService.AddItem(new(item, reward.Quantity), updateSave: false);
                awarded.InventoryItemsAdded[item] = awarded.InventoryItemsAdded.GetValueOrDefault(item) + reward.Quantity;
                break;
            case { Type: ItemType.CharacterToken, Character: { } hero }:
                heroesBefore.TryAdd(hero, _characterService.State(hero));
                _characterService.AddTokens(hero, reward.Quantity, updateSave: false);
                break;
            case { Type: ItemType.Summon, Summon: { } summon }:
                if (!_summonService.UnlockSummon(summon, updateSave: false)) break;
                awarded.SummonsUnlocked.Add(summon);
                // The first one comes along at once: nobody expects a prize to stay at home.
                if (_summonService.AllSummonStates.Values.Count(static state => state.Unlocked) == 1) _summonService.SetPlayerSummon(summon);
                break;
            case { Type: ItemType.PotionRecipe, PotionRecipe: { } recipe }:
                if (_potionCraftingService.UnlockPotionRecipe(recipe, updateSave: false)) awarded.RecipesUnlocked.Add(recipe);
                break;
            case { Type: ItemType.PlayerXp }:
                _playerService.AddPlayerXp(reward.Quantity, updateSave: false);
                awarded.PlayerXp.XpAwarded += reward.Quantity;
                break;
            default:
                Log.Error($"Unhandled item type {reward.Item.Type}");
                break;
        }
    }
}
