using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Common.Services;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>One effect or rule of an ability. Each owner has a copy, whose services are injected when it is set up.</summary>
public abstract class AbilityModule : Asset
{
    private const float ShortestPause = 0.01f;

    private readonly CurrentValue<bool> _isActive = new(false);
    private readonly CompositeDisposable _timers = [];
    private DisposableBag _lifetime;
    private Ability? _ability;
    private int _works, _cancels;

    /// <summary>The ability instance has been destroyed.</summary>
    protected bool IsDestroyed { get; private set; }

    /// <summary>The caster's stats. Parties and rooms have none, so their abilities must use modules that need no caster.</summary>
    protected BaseStats Caster => AbilitySource.Stats
        ?? throw new InvalidOperationException($"'{this}' needs an owner with stats, which '{AbilitySource.Object}' has not.");

    /// <summary>The kind of ability that this module is made for.</summary>
    public virtual ModuleLimitation Limitation => ModuleLimitation.None;

    public Ability BaseAbility => _ability ?? throw new InvalidOperationException($"'{this}' belongs to no ability yet.");
    public AbstractAbilitySet AbilitySource => BaseAbility.AbilitySource;

    /// <summary>Whether the module is still working. A cast lasts until none of its on-cast modules is active.</summary>
    public bool IsActive => _isActive.Value;
    public Observable<bool> ObserveIsActive => _isActive;

    /// <summary>Called once, when its ability has been made for an owner.</summary>
    public virtual void Setup(Ability ability)
    {
        _ability = ability;
        InjectionUtils.GetContainer().Inject(this);
    }

    /// <summary>What it leaves on whomever it reaches.</summary>
    public virtual StatusEffectConfig? Leaves => null;

    /// <summary>Whether it surely stuns everybody whom it reaches.</summary>
    public bool Stuns => Leaves is { SurelyStuns: true };

    /// <summary>Metres around its caster within which it reaches anybody.</summary>
    public virtual float Range => BaseAbility.MaxRange;

    public abstract void Activate(BaseStats[] targets);

    /// <summary>Whether it would surely stun this foe if its ability were cast now. Of a cast that has begun it tells whether it will.</summary>
    public bool WouldStun(BaseStats foe) => Stuns && Reaches(foe);

    /// <summary>What it takes from this fighter on average, before their shield and defence.</summary>
    internal virtual float HarmTo(BaseStats target) => 0;

    /// <summary>The same at the very least.</summary>
    /// <param name="before">How many others the same cast strikes first.</param>
    internal virtual float LeastHarmTo(BaseStats target, int before) => 0;

    /// <summary>Seconds from its activation until it reaches this foe, or until what it sends there does.</summary>
    public virtual float SecondsTo(BaseStats foe) => 0;

    /// <summary>Drops the pending work. Called only while the module is active.</summary>
    public virtual void Cancel()
    {
        _cancels++;
        _works = 0;
        _timers.Clear();
        SetActive(false);
    }

    public void SetActive(bool active) => _isActive.Value = active;

    /// <summary>Ends all timers and subscriptions of the module.</summary>
    internal void Destroy()
    {
        IsDestroyed = true;
        _cancels++;
        _timers.Dispose();
        _lifetime.Dispose();
    }

    protected virtual bool Reaches(BaseStats foe) => Array.IndexOf(BaseAbility.FindTargets(), foe) >= 0;

    /// <summary>Looks up a service that only some settings of a module need. All other services are injected.</summary>
    protected static T Service<T>(string? id = null) where T : notnull => InjectionUtils.GetContainer().Resolve<T>(id);

    /// <summary>Ends the subscription when the module is destroyed.</summary>
    protected void Keep(IDisposable subscription) => _lifetime.Add(subscription);

    /// <summary>Makes the module active until this work and all other that was begun has ended.</summary>
    protected Work Begin()
    {
        _works++;
        SetActive(true);
        return new Work(this);
    }

    /// <summary>Takes the step after so many seconds of game time, unless the module is cancelled before.</summary>
    protected void Later(float seconds, Action step)
    {
        IDisposable? timer = null;
        timer = Observable.Timer(Ability.AbilityDelay(seconds)).Subscribe(_ =>
        {
            _timers.Remove(timer!);
            step();
        });
        _timers.Add(timer);
    }

    /// <summary>Like <see cref="Later"/>, but the module is active until the step has run.</summary>
    protected void After(float seconds, Action step)
    {
        var work = Begin();
        Later(seconds, () =>
        {
            try
            {
                step();
            }
            finally
            {
                work.End();
            }
        });
    }

    /// <summary>Serves the targets after so many seconds of game time, and is active until then. Without targets it does nothing.</summary>
    protected void ServeAfter(float seconds, BaseStats[] targets, Action<BaseStats> serve)
    {
        if (targets.Length > 0) After(seconds, () => Serve(targets, serve));
    }

    /// <summary>Serves each target that still exists.</summary>
    protected static void Serve(BaseStats[] targets, Action<BaseStats> serve)
    {
        foreach (var target in targets)
            if (target.Exists()) serve(target);
    }

    /// <summary>Repeats a step, which is given its index, until it returns false. The module is active until then.</summary>
    protected void Repeat(float firstAfter, float every, Func<int, bool> step)
    {
        var work = Begin();
        int steps = 0;
        IDisposable? timer = null;
        timer = Observable.Timer(Ability.AbilityDelay(firstAfter), TimeSpan.FromSeconds(Math.Max(every, ShortestPause))).Subscribe(_ =>
        {
            bool goesOn = false;
            try
            {
                goesOn = step(steps++);
            }
            finally
            {
                if (!goesOn)
                {
                    _timers.Remove(timer!);
                    work.End();
                }
            }
        });
        _timers.Add(timer);
    }

    /// <summary>Waits in the owner's time scale, which the showtimes of others slow down. A cancel ends the wait early.</summary>
    protected async Task WaitAtOwnPace(float seconds, Work work)
    {
        for (float time = 0; time < seconds && !work.IsCancelled;)
        {
            time += GameTime.Delta * (AbilitySource.Stats?.GetStatValue(Stat.TimeScale) ?? 1);
            await Wait.NextFrame();
        }
    }

    /// <summary>Keeps the module active for so many seconds in the owner's time scale.</summary>
    protected async Task StayActive(float seconds)
    {
        var work = Begin();
        await WaitAtOwnPace(seconds, work);
        work.End();
    }

    /// <summary>A piece of work that keeps its module active until it ends or the module is cancelled.</summary>
    protected readonly struct Work(AbilityModule module)
    {
        private readonly int _cancels = module._cancels;

        public bool IsCancelled => _cancels != module._cancels;

        public void End()
        {
            if (!IsCancelled && --module._works == 0) module.SetActive(false);
        }
    }

    public enum ModuleLimitation
    {
        None = 0,
        CharacterSpecific = 1,
        SummonSpecific = 2,
        PassiveSpecific = 3,
    }
}
