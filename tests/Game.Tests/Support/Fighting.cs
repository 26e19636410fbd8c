using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Game.Tests;

/// <summary>Short ways to meddle with a run and its fights.</summary>
internal static class Fighting
{
    public static Party Party(this Play play) => play.Service<IPartyService>().LocalPlayerPartyValue!;

    public static BaseStats[] Foes(this Play play) => play.Service<CombatService>().ActiveEnemies;

    public static Character Hero(this Play play, string name) =>
        play.Party().Members.Single(member => member.Config.Name == name);

    /// <param name="at">Left out, it stands beside those who are there.</param>
    public static BaseStats Foe(this Play play, string name, Vector3? at = null, int power = 200)
    {
        var combat = play.Service<CombatService>();
        var foe = combat.CreateEnemy(play.Asset<EnemyConfig>($"foes/{name}"), power, at ?? new Vector3(2 * combat.AllEnemies.Length, 0, 3),
            Quaternion.Identity, parent: null, isActive: true);
        play.Frame();
        return foe;
    }

    public static void Change(this BaseStats fighter, float health, BaseStats? by = null) =>
        fighter.ModifyHealth(new HealthChangedSource(by, health) { IgnoreDefence = true, IgnoreEvasion = true, Resurrect = health > 0 });

    public static void Fell(this BaseStats fighter, BaseStats? by = null) => fighter.Change(-1e9f, by);

    /// <summary>As if it had just been played: it recharges from the start.</summary>
    public static void Spend(this Ability card)
    {
        card.ChargeModule.StartCharging();
        card.EnterCooldownState();
    }

    /// <summary>From now on its blows hurt nobody.</summary>
    public static void Disarm(this BaseStats fighter) => fighter.AddStatModifier(Stat.Attack, 0, isMultiplier: true, modifyBase: false);

    /// <summary>The whole party falls.</summary>
    public static void Lose(this Play play)
    {
        foreach (var hero in play.Party().Members) hero.Stats.Fell();
    }

    /// <summary>Every foe falls half a second after it has come, until disposed.</summary>
    public static IDisposable WinAtOnce(this Play play) =>
        play.Service<CombatService>().ObserveAddedActiveEnemy.DelayFrame(30).Subscribe(static foe => foe.Fell());
}
