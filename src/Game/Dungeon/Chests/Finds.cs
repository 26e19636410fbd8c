using Engine.Loop;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Treats;

namespace Talvik.Chests;

/// <summary>
/// What the player can choose from in a treasure room and after a mini-boss. They help different heroes in different ways if they can, and nothing is among
/// them that the squad would have soon in any case, or that the player has left behind before.
/// </summary>
public static class Finds
{
    /// <summary>Of so many the player can keep one in mind while reading the next, and between so few there is still a choice.</summary>
    private const int Most = 3, Least = 2;

    /// <summary>The share of health below which somebody is glad about lunch.</summary>
    private const float Hungry = 0.6f;

    /// <summary>A bar that is fuller than this fills in the next fight.</summary>
    private const float NearlyFull = 0.5f;

    /// <summary>The first one is what the squad needs most: whoever does not choose gets that.</summary>
    /// <param name="treats">All that there are.</param>
    /// <param name="lunch">The picture of a meal.</param>
    /// <param name="offered">All that this run has offered before. It comes again only where there would be no choice.</param>
    public static List<Find> In(EncounterConfig room, Party party, IEnumerable<Treat> treats, Sprite? lunch, ISet<Treat> offered)
    {
        if (room is not { Type: EncounterType.Treasure or EncounterType.MiniBoss, IsLast: false }) return [];
        var news = treats.Where(treat => treat.IsLarge == room.IsBranch && party.Members.Any(hero => IsNew(treat, hero)))
            .OrderBy(static _ => GameRandom.Below(int.MaxValue)).ToList();
        var lasting = Mix([.. news.Except(offered)]).ConvertAll(treat => Keep(treat, party));
        // Rest gives both of these as well. Where there is none ahead the door has said so, and whoever dared is not to be told otherwise.
        bool restFollows = room.Transitions.Exists(static next => next.Type == EncounterType.Healing);
        List<Find> meal = !restFollows && room.RoomsToRest != null && party.Members.Any(static hero => hero.Stats.HealthShare < Hungry) ? [Eat(party, lunch)] : [];
        var charges = restFollows ? [] : FindEmpty(party).Select(Charge);
        var others = lasting.Skip(Most - 1);
        List<Find> finds = [.. meal.Concat(lasting.Take(Most - 1)).Concat(room.IsBranch ? others.Concat(charges) : charges.Concat(others)).Take(Most)];
        finds.AddRange(news.Where(offered.Contains).Take(Least - finds.Count).Select(treat => Keep(treat, party)));
        offered.UnionWith(news.Where(treat => finds.Exists(find => find.Name == treat.Name)));
        return finds;
    }

    /// <summary>Each as unlike those before it as it can be.</summary>
    private static List<Treat> Mix(List<Treat> treats)
    {
        List<Treat> mixed = [];
        while (treats.MinBy(treat => mixed.Count(treat.IsLike)) is { } next && treats.Remove(next)) mixed.Add(next);
        return mixed;
    }

    private static Find Keep(Treat treat, Party party) => new(treat.Name, treat.Deed, "Whole run", treat.Icon, IsCharge: false,
        Array.FindAll(party.Members, hero => IsNew(treat, hero)), hero => hero!.Enjoy(treat));

    /// <summary>Whoever came into the squad later may still lack what others have.</summary>
    private static bool IsNew(Treat treat, Character hero) => treat.Helps(hero) && !hero.HasAsGood(treat);

    private static Find Eat(Party party, Sprite? lunch) => new("Lunch Box", "Everybody is well again", "At once", lunch, IsCharge: false,
        party.Members, static hero => Party.Heal(hero!.Stats, share: 1));

    private static Find Charge(Ability ability)
    {
        var hero = ability.AbilitySource.Character;
        return new Find(ability.Name, $"{(ability is SummonAbility ? "Ready to call" : "Supercharge full")}.\n{Deed(ability)}", "Next fight", hero?.Config.Icon ?? ability.Icon, IsCharge: true,
            [hero], _ => ability.Recharge());
    }

    /// <summary>The emptiest first.</summary>
    private static IEnumerable<Ability> FindEmpty(Party party) => party.Members.Select(static hero => hero.AbilitySet.Supercharge)
        .Prepend(party.PartySummonAbility).OfType<Ability>().Where(static ability => ability.ChargeModule.Progress < NearlyFull)
        .OrderBy(static ability => ability.ChargeModule.Progress);

    private static string Deed(Ability ready) => ready is SummonAbility { SummonModule: { } summon } ? summon.FirstDeed
        : ready.AbilitySource.Character?.Config.Role switch
        {
            CharacterRole.Tank => "Answers \"Stop!\"",
            CharacterRole.Healer => "Heals everybody",
            _ => "Answers \"Break it!\"",
        };
}
