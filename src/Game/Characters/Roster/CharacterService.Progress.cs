using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Roster;

// How heroes are won, and how they grow.
public sealed partial class CharacterService
{
    /// <param name="carried">Tokens that the player brings home from a run.</param>
    public bool CanUnlockCharacter(CharacterConfig character, int carried = 0) =>
        RankOf(character, 0) is { } first && State(character) is { Unlocked: false } state && state.Tokens + carried >= first.TokenCost;

    /// <summary>Unlocks a hero and spends their tokens, if there are enough.</summary>
    public bool UnlockCharacter(CharacterConfig character, bool updateSave)
    {
        if (!CanUnlockCharacter(character)) return false;
        var state = State(character);
        Upgrade(character, state with { Unlocked = true, Tokens = state.Tokens - RankOf(character, 0)!.TokenCost },
            CharacterStateChangeType.Unlock);
        if (updateSave) _saveService.Save();
        return true;
    }

    /// <summary>Gives a newcomer the rank and level of the squad's weakest member, as far as their own tables go.</summary>
    public void CatchUp(CharacterConfig newcomer, List<CharacterConfig> squad) => Change(newcomer, CaughtUp(newcomer, squad));

    /// <summary>How a newcomer is who has caught up with a squad.</summary>
    public CharacterState CaughtUp(CharacterConfig newcomer, List<CharacterConfig> squad)
    {
        var weakest = State(squad.MinBy(PowerOf)!);
        int rank = Math.Min(weakest.Rank, MaxRank(newcomer));
        return State(newcomer) with { Rank = rank, Level = Math.Min(weakest.Level, LevelCap(newcomer, rank)) };
    }

    public int PowerOf(CharacterConfig character) => character.GetPowerLevel(State(character));

    public void FreeUnlockCharacter(CharacterConfig character)
    {
        if (State(character).Unlocked) return;
        Change(character, State(character) with { Unlocked = true });
        _saveService.Save();
    }

    public void AddTokens(CharacterConfig character, int tokens, bool updateSave)
    {
        Change(character, State(character) with { Tokens = int.CreateSaturating((long)State(character).Tokens + tokens) });
        if (updateSave) _saveService.Save();
    }

    public bool CanLevelUpCharacter(CharacterConfig character) =>
        IsBelowLevelCap(character) && _inventoryService.HasItems(PriceOfNextLevel(character));

    public bool LevelUpCharacter(CharacterConfig character)
    {
        if (!CanLevelUpCharacter(character)) return false;
        _inventoryService.RemoveItems(PriceOfNextLevel(character), updateSave: false);
        Upgrade(character, State(character) with { Level = State(character).Level + 1 }, CharacterStateChangeType.LevelUp);
        _saveService.Save();
        return true;
    }

    public bool CanRankUpCharacter(CharacterConfig character)
    {
        var state = State(character);
        if (!state.Unlocked || RankOf(character, state.Rank + 1) is not { } next) return false;
        return (GetTokenAlternatives(character)?.Quantity ?? 0) >= next.TokenCost - state.Tokens;
    }

    /// <summary>Spends the hero's own tokens first.</summary>
    public bool RankUpCharacter(CharacterConfig character)
    {
        if (!CanRankUpCharacter(character)) return false;
        var state = State(character);
        var next = RankOf(character, state.Rank + 1)!;
        int missing = DiplomasFor(character).Count;
        if (missing > 0) _inventoryService.RemoveItem(new(next.TokenAlternative, missing), updateSave: false);
        Upgrade(character, state with { Tokens = state.Tokens + missing - next.TokenCost, Rank = state.Rank + 1 },
            CharacterStateChangeType.RankUp);
        _saveService.Save();
        return true;
    }

    /// <summary>The item that can stand in for tokens of the hero's next rank, with how many the player holds.</summary>
    public ItemQuantityModel? GetTokenAlternatives(CharacterConfig character) =>
        RankOf(character, State(character).Rank + 1)?.TokenAlternative is { } item
            ? new(item, _inventoryService.GetItemQuantity(item))
            : null;

    /// <summary>The skill points that the hero's ranks have earned, spent or not.</summary>
    public int GetTotalSkillPointsOfCharacter(CharacterConfig character) =>
        character.StatsConfig?.RankConfig?.GetSkillPoints(State(character).Rank) ?? 0;

    /// <summary>Changes the level, and raises the rank where the new level needs it.</summary>
    public void DebugModifyCharacterLevel(CharacterConfig character, int delta)
    {
        if (!State(character).Unlocked || character.StatsConfig is not { LevelConfig: not null, RankConfig: not null }) return;
        int level = Math.Clamp(State(character).Level + delta, 0, MaxLevel(character));
        int rank = State(character).Rank;
        while (LevelCap(character, rank) < level && rank < MaxRank(character)) rank++;
        Change(character, State(character) with { Level = Math.Min(level, LevelCap(character, rank)), Rank = rank });
        _saveService.Save();
    }

    public void DebugModifyCharacterRank(CharacterConfig character, int delta)
    {
        if (!State(character).Unlocked || character.StatsConfig?.RankConfig == null) return;
        int rank = Math.Clamp(State(character).Rank + delta, 0, MaxRank(character));
        Change(character, State(character) with { Rank = rank, Level = Math.Min(State(character).Level, LevelCap(character, rank)) });
        _saveService.Save();
    }

    public void DebugModifyCharacterTokens(CharacterConfig character, int delta)
    {
        Change(character, State(character) with { Tokens = Math.Max(0, State(character).Tokens + delta) });
        _saveService.Save();
    }

    /// <summary>What stands in for the tokens that a hero who is below the last rank lacks for the next one.</summary>
    private (InventoryItemDefinition? Item, int Count) DiplomasFor(CharacterConfig character)
    {
        var next = RankOf(character, State(character).Rank + 1)!;
        return (next.TokenAlternative, Math.Max(0, next.TokenCost - State(character).Tokens));
    }

    private static CharacterRankDefinition? RankOf(CharacterConfig character, int rank) => character.StatsConfig?.RankConfig?.GetRank(rank);

    private static int MaxRank(CharacterConfig character) => Math.Max(0, character.StatsConfig?.RankConfig?.GetMaxRank() ?? 0);

    private static int MaxLevel(CharacterConfig character) => Math.Max(0, character.StatsConfig?.LevelConfig?.GetMaxLevel() ?? 0);

    private static int LevelCap(CharacterConfig character, int rank) => RankOf(character, rank)?.LevelCap ?? 0;

    /// <summary>Whether a hero of the roster has a next level that their rank allows.</summary>
    private bool IsBelowLevelCap(CharacterConfig character) =>
        _characterStates.GetValueOrDefault(character) is { Unlocked: true } state
            && state.Level < LevelCap(character, state.Rank)
            && character.StatsConfig?.LevelConfig?.GetLevel(state.Level + 1) != null;

    private List<InventoryItemQuantity> PriceOfNextLevel(CharacterConfig character) =>
        character.StatsConfig?.LevelConfig?.GetPrice(State(character).Level + 1) ?? [];

    private void Upgrade(CharacterConfig character, CharacterState state, CharacterStateChangeType type)
    {
        Change(character, state);
        _onCharacterUpgraded.Publish((character, state, type));
    }
}
