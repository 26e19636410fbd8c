using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Fights.Anything;

/// <summary>What can never be, whoever fights.</summary>
internal static class Impossible
{
    /// <summary>The middle of a body may be beside the floor by this much.</summary>
    private const float BesideFloor = 0.1f;

    private static readonly Stat[] Stats = Enum.GetValues<Stat>();

    /// <returns>Nothing if all is well.</returns>
    public static string? Find(FightGame game)
    {
        var party = game.Service<IPartyService>().LocalPlayerPartyValue;
        if (party != null && !float.IsFinite(party.Mana)) return $"{party.Mana} mana";
        if (!game.Loop.Crowd.Floor.AnyActive) return null; // the room is still being opened
        foreach (var hero in party?.Members ?? [])
            if (Find(game, hero.Stats) is { } problem) return problem;
        foreach (var foe in game.Service<CombatService>().AllEnemies)
            if (Find(game, foe) is { } problem) return problem;
        return null;
    }

    private static string? Find(FightGame game, BaseStats who)
    {
        var place = who.Transform.Position;
        if (!game.Loop.Crowd.Floor.TryNearest(place, BesideFloor, out _)) return $"{who.Name} is beside the floor, at {place}";
        if (!(who.Health >= 0 && who.Health <= who.GetMaxHealth() + 1) || !float.IsFinite(who.Shield))
            return $"{who.Name} has {who.Health} of {who.GetMaxHealth()} health, {who.Shield} shield";
        foreach (var stat in Stats)
            if (!float.IsFinite(who.GetStatValue(stat))) return $"{who.Name} has {who.GetStatValue(stat)} {stat}";
        return null;
    }
}
