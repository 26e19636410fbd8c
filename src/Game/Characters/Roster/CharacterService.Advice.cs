using Engine.Injection;
using R3;
using Talvik.Inventory;
using Talvik.Tutorials;

namespace Talvik.Roster;

// What the player is told to do next for the heroes.
public sealed partial class CharacterService
{
    [Inject] private readonly FtueService _ftueService = null!;

    /// <summary>
    /// Before the first run of their own players are called to a single trick, and then to play: nothing else calls for heroes to grow, or the
    /// menus between the first two runs would last as long as a run.
    /// </summary>
    private bool IsGrowthSilent => _ftueService.IsBeforeFirstRun;

    /// <summary>Who of a squad can learn their first skill, which costs nothing, or else who can grow.</summary>
    /// <param name="helped">Whoever has just been given tokens, at home too: their next rank is bigger news than anybody's level.</param>
    public CharacterConfig? FindNextStep(List<CharacterConfig> squad, List<CharacterConfig>? helped = null) =>
        IsGrowthSilent && !squad.TrueForAll(CanLearnFirstSkill) ? null
            : squad.Find(CanLearnFirstSkill) ?? FindNextRank(squad) ?? FindNextRank(helped ?? []) ?? FindNextLevel(squad, FoeCliques.None);

    /// <summary>The same now and after every change.</summary>
    public Observable<CharacterConfig?> ObserveNextStep(Observable<List<CharacterConfig>> squads) => ObserveRankUpCharacters().CombineLatest(
        ObserveLevelUpCharacters(), _skillTreeService.ObserveAllSkillTreeStates(), squads, (_, _, _, squad) => FindNextStep(squad));

    /// <summary>
    /// Who of a squad should be visited now, if anybody can grow: by a rank before a level, and nobody before the first run of their own.
    /// </summary>
    /// <param name="foes">Left out where no realm is being looked at.</param>
    public CharacterConfig? FindWhoCanGrow(List<CharacterConfig> squad, FoeCliques? foes = null) =>
        IsGrowthSilent ? null : FindNextRank(squad) ?? FindNextLevel(squad, foes ?? FoeCliques.None);

    /// <summary>How many skill points a badge should call for.</summary>
    public int FindPointsToSpend(CharacterConfig hero) => IsGrowthSilent ? 0 : _skillTreeService.GetUsableSkillPoints(hero);

    public bool IsCalledToRankUp(CharacterConfig hero) => !IsGrowthSilent && CanRankUpCharacter(hero);

    /// <summary>
    /// Whether a badge should call for a hero's next rank. Diplomas are shared: it calls for as many of a squad as can have theirs, those
    /// who take fewest first, and for nobody else who needs any.
    /// </summary>
    public bool IsWorthARank(CharacterConfig hero, List<CharacterConfig> squad)
    {
        if (!IsCalledToRankUp(hero)) return false;
        var (diploma, count) = DiplomasFor(hero);
        if (diploma == null || count == 0) return true;
        var served = squad.FindAll(other => CanRankUpCharacter(other) && DiplomasFor(other).Item == diploma)
            .OrderBy(other => (DiplomasFor(other).Count, other.Name)).TakeWhile(other => other != hero).ToList();
        return squad.Contains(hero) && served.Sum(other => DiplomasFor(other).Count) + count <= _inventoryService.GetItemQuantity(diploma);
    }

    /// <summary>Rather than a first skill, or a rank.</summary>
    public bool IsNextStepALevel(CharacterConfig hero) => !CanLearnFirstSkill(hero) && !CanRankUpCharacter(hero);

    /// <summary>What a button says that leads to somebody who can grow.</summary>
    public string TellGrowth(CharacterConfig hero) => $"{NextStepOf(hero)} {hero.Name}";

    /// <summary>The same where there is nothing to click.</summary>
    public string TellReadiness(CharacterConfig hero) =>
        CanLearnFirstSkill(hero) ? "Can learn a trick" : $"Can {NextStepOf(hero).ToLowerInvariant()}";

    private string NextStepOf(CharacterConfig hero) =>
        CanLearnFirstSkill(hero) ? "Teach" : CanRankUpCharacter(hero) ? "Rank up" : "Level up";

    /// <summary>How the hero will be after the step that this button leads to.</summary>
    private CharacterState AfterGrowth(CharacterConfig hero) => State(hero) is var now && CanLearnFirstSkill(hero) ? now
        : CanRankUpCharacter(hero) ? now with { Rank = now.Rank + 1 } : now with { Level = now.Level + 1 };

    /// <summary>
    /// What that step changes most in the next fight. Where diplomas stand in for tokens it says so: the hero's bar would seem to fill by itself.
    /// </summary>
    public string TellGainOfGrowth(CharacterConfig hero)
    {
        var (now, then) = (State(hero), AfterGrowth(hero));
        var lesson = then == now ? _skillTreeService.TellLesson(hero, earned: 0) : then.Rank > now.Rank ? TellNextLesson(hero) : null;
        string rankUp = then.Rank > now.Rank ? $"Rank up {hero.Name}{TellDiplomas(hero)}" : ""; // the last rank has no next one
        if (lesson is { NodeModel.Level: > 0 }) return $"{rankUp} to improve \"{lesson.NodeName}\""; // its promise has long come true
        if (lesson != null)
        {
            string way = then == now ? $"{hero.Name} can learn" : $"{rankUp} for";
            return $"{way} \"{lesson.NodeName}\"{(lesson.Promise.Length > 0 ? ": " : "")}{lesson.Promise}";
        }
        string step = then.Rank > now.Rank ? "next rank" : $"level {then.Level + 1}";
        return $"{hero.Name}'s {step} brings {FindGain(hero, now, then).ToString().Replace('\n', ' ')}";
    }

    private string TellDiplomas(CharacterConfig hero) => DiplomasFor(hero).Count switch
    {
        0 => "",
        1 => " with a diploma",
        var count => $" with {count} diplomas",
    };

    /// <summary>
    /// Opens what that button promises, and no page below it: the hero's first skill, their rank-up, or the page with their next level.
    /// </summary>
    public void ShowNextGrowth(CharacterConfig hero)
    {
        if (CanLearnFirstSkill(hero)) _skillTreeService.ShowLesson(hero);
        else if (CanRankUpCharacter(hero)) _rankUpScreenCharacter.Value = hero;
        else ShowUpgradeScreen(hero);
    }

    /// <summary>
    /// What a squad works for: the next level of its lowest hero. All finds of a run lead there, whether coins or books. None while the
    /// purse pays for it, or when everybody is at the top.
    /// </summary>
    /// <param name="held">How many of an item there are.</param>
    public LevelGoal? FindGoal(List<CharacterConfig> squad, Func<InventoryItemDefinition, int> held)
    {
        if (squad.FindAll(IsBelowLevelCap).MinBy(hero => (State(hero).Level, hero.Name)) is not { } lowest) return null;
        var goal = NextLevelOf(lowest) with { Held = held };
        return goal.Missing.Any() ? goal : null;
    }

    public LevelGoal NextLevelOf(CharacterConfig hero) => new(hero, PriceOfNextLevel(hero), _inventoryService.GetItemQuantity);

    /// <summary>Tells what is missing for the level that the squad works for. Empty if there is none.</summary>
    public string TellNextGoal(List<CharacterConfig> squad)
    {
        if (FindGoal(squad, _inventoryService.GetItemQuantity) is not { } goal) return "";
        var missing = goal.Missing.Select(static part => $"{part.Quantity} more {part.Item!.NameOf(part.Quantity)}");
        return $"{string.Join(" and ", missing)}, and {goal.Hero.Name} levels up";
    }

    /// <summary>Who can rank up now, but no longer once this hero has taken their share of the diplomas.</summary>
    public List<CharacterConfig> FindWhoWaits(CharacterConfig character)
    {
        if (!CanRankUpCharacter(character) || DiplomasFor(character) is not ({ } diploma, var used)) return [];
        int left = _inventoryService.GetItemQuantity(diploma) - used;
        return RankUpCharacters.FindAll(other =>
            other != character && DiplomasFor(other) is var needed && needed.Item == diploma && needed.Count > left);
    }

    /// <summary>Later points may be saved for something dear, so nobody is called for them.</summary>
    internal bool CanLearnFirstSkill(CharacterConfig hero) =>
        _skillTreeService.GetSpentSkillPoints(hero) == 0 && _skillTreeService.GetUsableSkillPoints(hero) > 0 && State(hero).Unlocked;

    /// <summary>
    /// What all this is about, and how far it still is. Who it will be is a surprise, so nobody is named. Empty when nobody is missing.
    /// </summary>
    public string TellMissing() => FindMissing().Count switch
    {
        0 => "",
        1 => "One student is still out there",
        var count => $"{count} of {AllCharacters.Count} students are still out there",
    };

    /// <summary>Those who are not home yet, whoever lacks the fewest tokens first.</summary>
    public List<CharacterConfig> FindMissing() =>
        [.. AllCharacters.Where(hero => !State(hero).Unlocked).OrderBy(TokensToComeHome).ThenBy(static hero => hero.LastSeenIn?.Order)];

    public int TokensToComeHome(CharacterConfig hero) => (RankOf(hero, 0)?.TokenCost ?? 0) - State(hero).Tokens;

    /// <summary>Whose next rank the player can pay for. Of several the one who takes the fewest diplomas, which all share.</summary>
    private CharacterConfig? FindNextRank(List<CharacterConfig> squad) =>
        squad.FindAll(hero => _characterStates.ContainsKey(hero) && CanRankUpCharacter(hero))
            .MinBy(hero => (DiplomasFor(hero).Count, hero.Name));

    /// <summary>
    /// Whose next level the player can pay for: the lowest first, and of several the one who fares best against the foes. Nobody is told in one
    /// breath that a hero is weak here and worth a level.
    /// </summary>
    private CharacterConfig? FindNextLevel(List<CharacterConfig> squad, FoeCliques foes)
    {
        return squad.FindAll(hero => CanLevelUpCharacter(hero) && Fares(hero) >= 1)
            .OrderBy(hero => State(hero).Level).ThenByDescending(Fares).ThenBy(static hero => hero.Name).FirstOrDefault();

        float Fares(CharacterConfig hero) => foes.ModifierOf(hero.StatsConfig?.Type);
    }
}
