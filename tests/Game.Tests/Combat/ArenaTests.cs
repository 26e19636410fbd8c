using Fights;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Authored heroes and foes on a bare floor.</summary>
public abstract class ArenaTests : IDisposable
{
    protected FightGame Arena { get; } = new(Play.Content);
    protected CombatService Combat => Arena.Service<CombatService>();

    public void Dispose()
    {
        Arena.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A fight in earnest.</summary>
    protected Fight Begin(string[] heroes, string[] foes, int power = 200, int seed = 1) => new(Arena, new Lineup(heroes, foes, [], power), seed);

    /// <summary>Nobody can hurt anybody.</summary>
    protected Fight Meet(Lineup lineup, int seed = 1)
    {
        var fight = new Fight(Arena, lineup, seed);
        MakeHarmless(fight);
        return fight;
    }

    protected static void MakeHarmless(Fight fight)
    {
        foreach (var hero in fight.Heroes)
        {
            hero.Stats.IgnoreDamage = true;
            hero.Stats.Disarm();
        }
    }

    protected Fight Meet(string[] heroes, params string[] foes) => Meet(new Lineup(heroes, foes, [], Power: 200));

    /// <summary>The fight begins, and then this foe has only such a share of its health left.</summary>
    protected void Weaken(BaseStats foe, float left)
    {
        Arena.For(1);
        foe.SetHealth(foe.GetMaxHealth() * left);
    }

    /// <summary>Until this great boss begins its last act.</summary>
    protected void AwaitStorm(BaseStats boss)
    {
        Weaken(boss, 0.26f);
        Arena.Until(() => Storm.Of(boss) != null, seconds: 40);
    }

    /// <summary>Every card is charged, and there is mana for it.</summary>
    protected static void GetReady(Fight fight)
    {
        fight.Party.ModifyMana(100);
        foreach (var hero in fight.Heroes) hero.Own().Recharge();
    }

    /// <summary>Until a great blow is wound up, or one that asks for this answer.</summary>
    protected Ability AwaitBlow(float longest = 20, BlowAnswer? answer = null)
    {
        Arena.Until(() => Find().Any(), longest);
        return Find().First();

        IEnumerable<Ability> Find() => GreatBlows.FindWoundUp(Combat).Where(blow => answer == null || GreatBlows.KindOf(blow) == answer);
    }

    /// <summary>Until it strikes or is stopped.</summary>
    protected void AwaitEnd(Ability blow) => Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 4);

    /// <summary>As a click or a key does.</summary>
    protected void PressFirstCard() => Press(slot: 0);

    protected void Press(int slot) => Arena.Loop.Scenes.FindAll<PlayerController>()[0].TriggerAbility(slot);

    /// <summary>Looks at each frame of these seconds.</summary>
    protected void Throughout(float seconds, Action look)
    {
        for (float left = seconds; left > 0; left -= FightGame.FrameTime)
        {
            Arena.Frame();
            look();
        }
    }

    protected static void MakeDizzy(BaseStats fighter) => fighter.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 1);
}
