/*
 * Plays a fight by a fixed list of priorities. The constructor turns auto-play off and fetches
 * what the routine reads and presses. Step lets a look through when its time has come and no
 * showtime runs, and Decide then walks down its list until Press accepts a cast. Only the time of
 * the next look is carried over; health, mana and rings are read afresh.
 */
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Settings;
using Talvik.Stats;

namespace Fights.Players;

/// <summary>A simple routine that stands for good play of Bruna, Odell and Pim: looks every quarter of a second, and does the first thing that fits.</summary>
public sealed class GoodPlay : IPlayer
{
    private const float FirstLook = 0.8f, BetweenLooks = 0.25f, AfterShowtime = 0.15f;

    /// <summary>Seconds from a key to the moment when Door Slam strikes.</summary>
    private const float SlamTakes = 0.5f;

    /// <summary>Mana for the next fight, and for tea.</summary>
    private const float Kept = 8, KeptForTea = 20;

    private readonly CombatService _combat;
    private readonly PlayerController _keys;
    private float _nextLook = FirstLook;

    public GoodPlay(FightGame game)
    {
        game.Service<SettingsService>().SetAutoPlayActive(false);
        _combat = game.Service<CombatService>();
        _keys = game.Loop.Scenes.FindAll<PlayerController>()[0];
    }

    public void Step(Fight fight)
    {
        if (fight.Seconds < _nextLook) return;
        // Set before the showtime check below, so a look during a showtime is used up too: one at
        // 4 s comes back at 4.15 instead of 4.25.
        _nextLook = fight.Seconds + (_combat.ShowTimeInstance.Ability == null ? BetweenLooks : AfterShowtime);
        if (_combat.ShowTimeInstance.Ability == null) Decide(fight);
    }

    private void Decide(Fight fight)
    {
        var (bruna, odell, pim) = (Find(fight, "bruna"), Find(fight, "odell"), Find(fight, "pim"));
        // The fallen are left out, or a share of 0 would hold the lowest down and call for Odell
        // at each look.
        float[] health = [.. fight.Heroes.Where(static hero => !hero.Stats.IsDead).Select(static hero => hero.Stats.Health / hero.Stats.GetMaxHealth())];
        var (lowest, average) = (health.Min(), health.Average());
        // Foes that have fallen still count in the full health: 20 left of two foes with 100 each
        // is 0.1, too little for Pim's supercharge but enough to go on to the own abilities below.
        float left = fight.Foes.Sum(static foe => foe.Health) / fight.Foes.Sum(static foe => foe.GetMaxHealth());
        bool ringsCome = fight.Foes.Any(static foe => !foe.IsDead && foe.Rings().Any());

        if (Ring(fight) is { } ring && Vector3.Distance(ring.Transform.Position, bruna.Transform.Position) <= bruna.Own().MaxRange && Press(fight, bruna, bruna.Own())) return;
        if ((average < 0.62f || lowest < 0.3f) && Press(fight, odell, odell.Supercharge())) return;
        if (lowest < 0.8f && Press(fight, odell, odell.Own())) return;
        if ((average < 0.75f || lowest < 0.45f) && Press(fight, bruna, bruna.Supercharge())) return;
        if (left > 0.12f && Press(fight, pim, pim.Supercharge())) return;
        if (left < 0.08f) return;
        // With somebody below 0.85 this is 28, so an ability for 10 mana waits until the party has
        // 38. The healing and supercharges above do not ask for it.
        float kept = lowest < 0.85f ? Kept + KeptForTea : Kept;
        if (CanSpare(pim) && Press(fight, pim, pim.Own())) return;
        // Held back while a living foe has rings, so that it is there for the first rule, which
        // stops them.
        if (!ringsCome && CanSpare(bruna)) Press(fight, bruna, bruna.Own());

        bool CanSpare(Character hero) => fight.Party.Mana >= hero.Own().BaseModule.ManaCost + kept;
    }

    /// <summary>Whose ring lands next, if it can still be stopped.</summary>
    private static BaseStats? Ring(Fight fight) => fight.Foes.Where(static foe => !foe.IsDead)
        .SelectMany(static foe => foe.Rings().Where(static ring => ring.State.Phase == AbilityPhase.Casting).Select(ring => (Foe: foe, Left: ring.RemainingCharge)))
        .Where(static ring => ring.Left > SlamTakes).OrderBy(static ring => ring.Left).FirstOrDefault().Foe;

    /// <summary>Unlike a key it also casts the own ability while the supercharge is full.</summary>
    private bool Press(Fight fight, Character hero, Ability? ability)
    {
        if (ability == null || !hero.AbilitySet.CanCast(ability).Equals(AbilityAvailabilityState.Ready)) return false;
        if (ability.Type == AbilityType.SuperchargeAbility) _keys.TriggerAbility(Array.IndexOf(fight.Heroes, hero));
        else if (hero.TriggerAbility(ability)) _keys.TriggerShowtime(hero, ability);
        return true;
    }

    private static Character Find(Fight fight, string id) => Array.Find(fight.Heroes, hero => hero.ID == id) ?? throw new InvalidOperationException($"The routine needs {id}.");
}
