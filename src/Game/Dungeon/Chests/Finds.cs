using Engine.Loop;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Treats;

namespace Talvik.Chests;

/// <summary>
/// What the player can choose from in a treasure room and after a mini-boss. They help different heroes in different ways if they can. Nothing is
/// among them that the squad would have soon in any case, or that the player has left behind. None is praised: players are to choose.
/// </summary>
public static class Finds
{
    /// <summary>Of so many the player can keep one in mind while reading the next, and between so few there is still a choice.</summary>
    private const int Most = 3, Least = 2;

    /// <summary>The share of health below which somebody is glad about lunch.</summary>
    private const float Hungry = 0.6f;

    /// <summary>A bar that is fuller than this fills in the next fight.</summary>
    private const float NearlyFull = 0.5f;

    private const string Lunch = "Lunch Box";

    /// <summary>Lunch comes first if somebody needs it: whoever does not choose gets the first one.</summary>
    /// <param name="treats">All that there are.</param>
    /// <param name="lunch">The picture of a meal.</param>
    /// <param name="offered">
    /// The names of all that this run has offered before. That comes again only where there would be no choice, and lunch never.
    /// </param>
    /// <param name="isKnown">
    /// Whether the last run has offered what has this name. That comes again only where there is too little else, and lunch not at once.
    /// </param>
    public static List<Find> In(EncounterConfig room, Party party, IEnumerable<Treat> treats, Sprite? lunch, ISet<string> offered,
        Predicate<string>? isKnown = null)
    {
        if (!room.HasFinds) return [];
        var useful = treats.Where(treat => (room.IsBranch || !treat.IsLarge) && IsNews(treat, party)
                && !(treat.NeedsManyFoes && room.IsBeforeLastFight) && !Array.Exists(party.Members, hero => hero.Spoils(treat)))
            .OrderBy(static _ => GameRandom.Below(int.MaxValue)).ToList();
        var news = useful.FindAll(treat => treat.IsLarge == room.IsBranch);
        var mixed = Mix(news.FindAll(treat => !offered.Contains(treat.Name)), isKnown).DistinctBy(static treat => treat.Idea).ToList();
        bool hasFresh = PutFreshAhead(mixed, useful, [.. treats.Where(treat => offered.Contains(treat.Name))]);
        var lasting = mixed.ConvertAll(treat => Keep(treat, party, room));
        // Rest gives both of these as well. Where there is none ahead the door has said so, and whoever dared is not to be told otherwise.
        bool restFollows = room.Transitions.Exists(static next => next.Type == EncounterType.Healing);
        bool isLunchKnown = offered.Count == 0 ? isKnown?.Invoke(Lunch) == true : offered.Contains(Lunch);
        List<Find> meal = !isLunchKnown && !restFollows && room.RoomsToRest != null
            && party.Members.Any(static hero => hero.Stats.HealthShare < Hungry)
            ? [Eat(party, lunch)] : [];
        var charges = restFollows ? [] : FindEmpty(party, hasFresh ? NearlyFull : 1)
            .OrderBy(ability => offered.Contains(ability.Name)).Select(ability => Charge(ability, room));
        // What makes a trick ready is another story each time. The rest is soon known by heart, so a meal takes the place of one of those.
        int first = Most - 1 - meal.Count;
        var others = lasting.Skip(first);
        List<Find> finds = [.. meal.Concat(lasting.Take(first))
            .Concat((room.IsBranch && hasFresh ? others.Concat(charges) : charges.Concat(others)).OrderBy(find => isKnown?.Invoke(find.Name)))
            .Take(Most)];
        finds.AddRange(news.Where(treat => offered.Contains(treat.Name)).Take(Least - finds.Count).Select(treat => Keep(treat, party, room)));
        offered.UnionWith(finds.Select(static find => find.Name));
        return finds;
    }

    /// <summary>
    /// Each as unlike those before it as it can be, what the player knows last. The first one changes how to fight, if any does: to be a little
    /// stronger is no great choice.
    /// </summary>
    private static List<Treat> Mix(List<Treat> treats, Predicate<string>? isKnown)
    {
        List<Treat> mixed = [];
        while (treats.MinBy(treat => (isKnown?.Invoke(treat.Name), mixed.Count(treat.IsLike), mixed.Count == 0 && treat.Ability == null)) is { } next
            && treats.Remove(next)) mixed.Add(next);
        return mixed;
    }

    /// <summary>
    /// Sees to it that one of those that are offered first does something new. What helped some heroes and now helps all of them is the same thing
    /// again. Where nothing else is left, a small one has to do.
    /// </summary>
    /// <param name="seen">What this run has offered before.</param>
    /// <returns>Whether there is any.</returns>
    private static bool PutFreshAhead(List<Treat> mixed, List<Treat> useful, List<Treat> seen)
    {
        if (mixed.Take(Most - 1).Any(IsFresh)) return true;
        if ((mixed.Find(IsFresh) ?? useful.Find(IsFresh)) is not { } fresh) return false;
        mixed.RemoveAll(other => other.Idea == fresh.Idea);
        mixed.Insert(Math.Min(1, mixed.Count), fresh);
        return true;

        bool IsFresh(Treat treat) => !seen.Exists(other => other == treat || (other.Idea == treat.Idea && other.IsLarge != treat.IsLarge));
    }

    private static Find Keep(Treat treat, Party party, EncounterConfig room)
    {
        var helped = Array.FindAll(party.Members, hero => IsNew(treat, hero));
        string time = room.IsBeforeLastFight ? NextFight(room) : "Whole run"; // two words for the same would look like a choice
        return new(treat.Name, treat.TellDeed(helped), time, treat.Icon, IsCharge: false, helped, hero => hero!.Enjoy(treat));
    }

    /// <summary>What is said to help everybody does.</summary>
    private static bool IsNews(Treat treat, Party party) =>
        treat.IsForAll ? Array.TrueForAll(party.Members, hero => IsNew(treat, hero)) : Array.Exists(party.Members, hero => IsNew(treat, hero));

    /// <summary>Whoever came into the squad later may still lack what others have.</summary>
    private static bool IsNew(Treat treat, Character hero) => treat.Helps(hero) && !hero.IsPast(treat);

    private static Find Eat(Party party, Sprite? lunch)
    {
        var worst = party.Members.MinBy(static hero => hero.Stats.HealthShare)!;
        return new(Lunch, $"Heals everybody.\n{worst.Config.Name} has {MathF.Round(100 * worst.Stats.HealthShare)}\u00A0% left", "At once", lunch,
            IsCharge: false, party.Members, static hero => Party.Heal(hero!.Stats, share: 1));
    }

    private static string NextFight(EncounterConfig room) => room.IsBeforeLastFight ? "Boss fight" : "Next fight";

    private static Find Charge(Ability ability, EncounterConfig room)
    {
        var hero = ability.AbilitySource.Character;
        return new Find(ability.Name, $"{(ability is SummonAbility ? "Ready to call" : "Great trick ready")}.\n{Deed(ability)}", NextFight(room),
            hero?.Config.Icon ?? ability.Icon, IsCharge: true, [hero], _ => ability.Recharge());
    }

    /// <summary>The emptiest first.</summary>
    /// <param name="below">The share from which on a bar counts as full.</param>
    private static IEnumerable<Ability> FindEmpty(Party party, float below) => party.Members.Select(static hero => hero.AbilitySet.Supercharge)
        .Prepend(party.PartySummonAbility).OfType<Ability>().Where(ability => ability.ChargeModule.Progress < below)
        .OrderBy(static ability => ability.ChargeModule.Progress);

    private static string Deed(Ability ready) => ready is SummonAbility { SummonModule: { } summon } ? summon.FirstDeed : ready.Deed;
}
