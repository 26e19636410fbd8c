using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Roster;

// How heroes are won, and how they grow.
public sealed partial class CharacterService
{
    /// <summary>How those were who have grown since they last showed it in a fight.</summary>
    private readonly Dictionary<CharacterConfig, CharacterState> _grownSince = [];

    public bool CanUnlockCharacter(CharacterConfig character) =>
        RankOf(character, 0) is { } first && State(character) is { Unlocked: false } state && state.Tokens >= first.TokenCost;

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
    public void CatchUp(CharacterConfig newcomer, List<CharacterConfig> squad)
    {
        var weakest = State(squad.MinBy(PowerOf)!);
        int rank = Math.Min(weakest.Rank, MaxRank(newcomer));
        Change(newcomer, State(newcomer) with { Rank = rank, Level = Math.Min(weakest.Level, LevelCap(newcomer, rank)) });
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
        Change(character, State(character) with { Tokens = State(character).Tokens + tokens });
        if (updateSave) _saveService.Save();
    }

    /// <returns>
    /// Who of a squad should call for an upgrade, if anybody: who can rank up, or else the one who lacks a level most, and of several the
    /// one who fares best against the foes. Nobody is told in one breath that a hero is weak here and worth a level.
    /// </returns>
    public CharacterConfig? FindUpgrade(List<CharacterConfig> squad, FoeCliques foes) => FindNextRank(squad)
        ?? squad.FindAll(hero => CanLevelUpCharacter(hero) && foes.ModifierOf(hero.StatsConfig?.Type) >= 1)
            .OrderBy(hero => State(hero).Level).ThenByDescending(hero => foes.ModifierOf(hero.StatsConfig?.Type)).FirstOrDefault();

    /// <summary>
    /// Whether a badge should call for a hero's next rank. Diplomas are shared: it calls for as many of a squad as can have theirs, those who take fewest
    /// first, and for nobody else who needs any.
    /// </summary>
    public bool IsWorthARank(CharacterConfig hero, List<CharacterConfig> squad)
    {
        if (!CanRankUpCharacter(hero)) return false;
        var (diploma, count) = DiplomasFor(hero);
        if (diploma == null || count == 0) return true;
        var served = squad.FindAll(other => CanRankUpCharacter(other) && DiplomasFor(other).Item == diploma)
            .OrderBy(other => DiplomasFor(other).Count).TakeWhile(other => other != hero).ToList();
        return squad.Contains(hero) && served.Sum(other => DiplomasFor(other).Count) + count <= _inventoryService.GetItemQuantity(diploma);
    }

    /// <summary>Who of a squad can grow now, so that a run ends with a reason to visit them: by a rank before a level, and the lowest first.</summary>
    public CharacterConfig? FindWhoCanGrow(List<CharacterConfig> squad) =>
        FindNextRank(squad) ?? LowestOf(squad.FindAll(CanLevelUpCharacter));

    /// <summary>What a button says that leads to somebody who can grow.</summary>
    public string TellGrowth(CharacterConfig hero) => $"{(CanRankUpCharacter(hero) ? "Rank" : "Level")} up {hero.Name}";

    /// <summary>
    /// What a squad works for: the first level out of reach, if its lowest hero always rises first. All finds of a run lead there, whether
    /// coins or books. None when everybody is at the top.
    /// </summary>
    /// <param name="held">How many of an item there are.</param>
    public LevelGoal? FindGoal(List<CharacterConfig> squad, Func<InventoryItemDefinition, int> held)
    {
        List<CharacterConfig> risen = [];
        List<InventoryItemQuantity> price = [];
        while (squad.FindAll(hero => IsBelowLevelCap(hero, Gained(hero))).MinBy(hero => (State(hero).Level + Gained(hero), hero.Name)) is { } lowest)
        {
            price = [.. price.Concat(PriceOfNextLevel(lowest, Gained(lowest))).GroupBy(static part => part.Item)
                .Select(static parts => new InventoryItemQuantity(parts.Key, parts.Sum(static part => part.Quantity)))];
            risen.Add(lowest);
            if (price.Exists(part => held(part.Item!) < part.Quantity)) return new LevelGoal(lowest, price, risen.Count, held);
        }
        return null;

        int Gained(CharacterConfig hero) => risen.Count(other => other == hero);
    }

    /// <summary>Tells what is missing for the level that the squad works for. Empty if there is none.</summary>
    public string TellNextGoal(List<CharacterConfig> squad) => FindGoal(squad, _inventoryService.GetItemQuantity) is { } goal
        ? $"{string.Join(" and ", goal.Missing.Select(static part => $"{part.Quantity} more {part.Item!.NameOf(part.Quantity)}"))}, and {goal.Hero.Name} levels up"
        : "";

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
        return state.Tokens + (GetTokenAlternatives(character)?.Quantity ?? 0) >= next.TokenCost;
    }

    /// <summary>Who can rank up now, but no longer once this hero has taken their share of the diplomas.</summary>
    public List<CharacterConfig> FindWhoWaits(CharacterConfig character)
    {
        if (!CanRankUpCharacter(character) || DiplomasFor(character) is not ({ } diploma, var used)) return [];
        int left = _inventoryService.GetItemQuantity(diploma) - used;
        return RankUpCharacters.FindAll(other => other != character && DiplomasFor(other) is var needed && needed.Item == diploma && needed.Count > left);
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

    /// <summary>What a hero shows for the first time in a fight, after new levels or ranks. Told once.</summary>
    public string ShowGrowth(CharacterConfig character) =>
        _grownSince.Remove(character, out var before) ? TellGain(character, before, State(character)) : "";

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

    /// <summary>Whose next rank the player can pay for. Of several the one who takes the fewest diplomas, which all share.</summary>
    private CharacterConfig? FindNextRank(List<CharacterConfig> squad) =>
        squad.FindAll(hero => _characterStates.ContainsKey(hero) && CanRankUpCharacter(hero)).MinBy(hero => DiplomasFor(hero).Count);

    private CharacterConfig? LowestOf(List<CharacterConfig> heroes) => heroes.MinBy(hero => (State(hero).Level, hero.Name));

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
    /// <param name="gained">Levels that the hero is thought to have gained already.</param>
    private bool IsBelowLevelCap(CharacterConfig character, int gained = 0) =>
        _characterStates.GetValueOrDefault(character) is { Unlocked: true } state
            && state.Level + gained < LevelCap(character, state.Rank)
            && character.StatsConfig?.LevelConfig?.GetLevel(state.Level + gained + 1) != null;

    private List<InventoryItemQuantity> PriceOfNextLevel(CharacterConfig character, int gained = 0) =>
        character.StatsConfig?.LevelConfig?.GetPrice(State(character).Level + gained + 1) ?? [];

    private void Upgrade(CharacterConfig character, CharacterState state, CharacterStateChangeType type)
    {
        if (type != CharacterStateChangeType.Unlock) _grownSince.TryAdd(character, State(character));
        Change(character, state);
        _onCharacterUpgraded.Publish((character, state, type));
    }
}
