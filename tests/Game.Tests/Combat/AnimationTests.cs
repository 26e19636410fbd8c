/*
 * Drives EntityAnimationsHandler through the stats of a fighter in a skirmish and reads which
 * animator state plays. Tests of a fighter with a body call Enter first, which puts the fields for
 * animator and handler on it and lets a frame pass. They then change stats or health, step frames
 * and compare Shown or the signal that the death animation is over.
 */
using Engine.Animation;
using Engine.Figures;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Game.Tests.Combat;

public sealed class AnimationTests : IDisposable
{
    private readonly Skirmish _fight = new();
    private readonly Animator _animator = new();
    private readonly EntityAnimationsHandler _handler = new();
    /// <summary>
    /// Null until Enter sets it, or the test of the fighter without a body does so itself.
    /// </summary>
    private BaseStats _fighter = null!;

    private string Shown => _animator.States.Current.Name;

    [Fact]
    public void The_fallen_lie_still_until_they_rise_again()
    {
        Enter();
        int rested = 0;
        using var watch = _handler.OnDeathAnimFinished.Subscribe(_ => rested++);
        _fighter.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: false);
        _fight.Frame();
        Assert.Equal("Stunned", Shown);

        _fighter.ModifyHealth(new HealthChangedSource(null, -1000));
        // Both requests come after the deadly blow and must not disturb it: Die stays, although
        // the fighter is also stunned.
        _handler.Play("Combo");
        _handler.SetTrigger("HitTrigger");
        _fight.Frame();
        Assert.Equal(("Die", 0), (Shown, rested));
        _fight.For(seconds: 5);
        // The signal comes once, when the animation has run out, and not with the blow.
        Assert.Equal(("Die", 1), (Shown, rested));

        // Rising needs Resurrect on the heal. It takes effect within the call, and Play is obeyed
        // again straight away.
        _fighter.ModifyHealth(new HealthChangedSource(null, 1) { Resurrect = true });
        Assert.Equal("Movement", Shown);
        _handler.Play("Combo");
        Assert.Equal("Combo", Shown);
    }

    /// <summary>
    /// A skid needs a sharp drop between two frames. The first row falls from 1 to 0 in one frame,
    /// the second by at most 0.2 a frame.
    /// </summary>
    [Theory]
    [InlineData(true, 1f, 0f)]
    [InlineData(false, 1f, 0.8f, 0.6f, 0.4f, 0.3f)]
    public void A_runner_skids_when_it_stops_at_once_and_not_when_it_slows_down(bool skids, params float[] speeds)
    {
        Enter();
        _fighter.Object.Add(new AnimatorBehaviour_RunStop().With("animator", _animator));
        foreach (float speed in speeds)
        {
            _handler.SetMovementValues(0, speed);
            _fight.Frame();
        }
        Assert.Equal(skids, _animator.States.GetFloat(NameHash.Of("RunStop")) > 0);
    }

    [Fact]
    public void A_fighter_without_a_body_has_fallen_at_once()
    {
        // No model and no animator are given, so there is no animation to wait for and the signal
        // comes within ModifyHealth.
        _fighter = _fight.Bystander(null, _handler);
        _fight.Frame();
        int rested = 0;
        using var watch = _handler.OnDeathAnimFinished.Subscribe(_ => rested++);
        _fighter.ModifyHealth(new HealthChangedSource(null, -1000));
        Assert.Equal(1, rested);
    }

    /// <summary>
    /// Results read "blow/number of the harmful blow". By hits, the heal of 5 does not count, so
    /// the third harm flinches and the fourth starts a new count. By damage, 30 + 25 = 55 is enough
    /// at the second blow, and the 49 after it is not, as the sum starts again.
    /// </summary>
    [Theory]
    [InlineData(DamageAnimationTrigger.None, "999 -99 -99 -99", "")]
    [InlineData(DamageAnimationTrigger.NumHitToTake, "-1 5 -1 -1 -1", "-1/3")]
    [InlineData(DamageAnimationTrigger.CumulativeDamage, "-30 -25 -49", "-25/2")]
    public void Enough_blows_make_a_fighter_flinch(DamageAnimationTrigger trigger, string blows, string flinched)
    {
        _handler.With("damageAnimationTrigger", trigger);
        Enter();
        _fighter.SetHealth(900);
        var seen = new List<string>();
        int harm = 0;
        foreach (string blow in blows.Split(' '))
        {
            if (blow[0] == '-') harm++;
            _fighter.ModifyHealth(new HealthChangedSource(null, int.Parse(blow)));
            _fight.Frame();
            if (Shown == "Hit") seen.Add($"{blow}/{harm}");
            // Leaves Hit before the next blow, or a flinch still playing would be counted twice.
            _handler.Play("Movement");
        }
        Assert.Equal(flinched, string.Join(' ', seen));
    }

    [Fact]
    public void A_body_keeps_the_pace_of_its_fighter()
    {
        Enter();
        _fighter.AddStatModifier(Stat.TimeScale, 0.5f, isMultiplier: true, modifyBase: true);
        Assert.Equal(0.5f, _animator.Speed);
    }

    public void Dispose() => _fight.Dispose();

    private void Enter()
    {
        _fighter = _fight.Bystander(null, new Model { Figure = "hero.bruna" }, _animator, _handler);
        _fight.Frame();
    }
}
