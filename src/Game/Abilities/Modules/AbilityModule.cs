using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Common.Services;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>One thing that an ability does, or one rule that it follows. Each owner of the ability has a copy, which finds its services when it is set up.</summary>
public abstract class AbilityModule : Asset
{
    private const float ShortestPause = 0.01f;

    private readonly CurrentValue<bool> _isActive = new(false);
    private readonly CompositeDisposable _timers = [];
    private DisposableBag _lifetime;
    private Ability? _ability;
    private int _works, _cancels;

    /// <summary>Its ability has left its owner.</summary>
    protected bool IsDestroyed { get; private set; }

    /// <summary>The caster's stats. Parties and rooms have none, so their abilities must use modules that need no caster.</summary>
    protected BaseStats Caster => AbilitySource.Stats ?? throw new InvalidOperationException($"'{this}' needs an owner with stats, which '{AbilitySource.Object}' has not.");

    /// <summary>The kind of ability that this module is made for.</summary>
    public virtual ModuleLimitation Limitation => ModuleLimitation.None;

    public Ability BaseAbility => _ability ?? throw new InvalidOperationException($"'{this}' belongs to no ability yet.");
    public AbstractAbilitySet AbilitySource => BaseAbility.AbilitySource;

    /// <summary>Still at work. The cast of an ability lasts until none of its modules is.</summary>
    public bool IsActive => _isActive.Value;
    public Observable<bool> ObserveIsActive => _isActive;

    /// <summary>Called once, when its ability has been made for an owner.</summary>
    public virtual void Setup(Ability ability)
    {
        _ability = ability;
        InjectionUtils.GetContainer().Inject(this);
    }

    public abstract void Activate(BaseStats[] targets);

    /// <summary>Drops what is still to come. Called only while the module is active.</summary>
    public virtual void Cancel()
    {
        _cancels++;
        _works = 0;
        _timers.Clear();
        SetActive(false);
    }

    public void SetActive(bool active) => _isActive.Value = active;

    /// <summary>Its ability leaves its owner: nothing of the module goes on.</summary>
    internal void Destroy()
    {
        IsDestroyed = true;
        _cancels++;
        _timers.Dispose();
        _lifetime.Dispose();
    }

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

    /// <summary>The same, and the module is active until then.</summary>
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

    /// <summary>After so many seconds of game time does something for each of these who is still there.</summary>
    protected void ServeAfter(float seconds, BaseStats[] targets, Action<BaseStats> serve) => After(seconds, () =>
    {
        foreach (var target in targets)
            if (target.Exists()) serve(target);
    });

    /// <summary>Takes a step again and again, as long as it answers that there is another; the module is active until then. It is told how many there were before.</summary>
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

    /// <summary>Waits at the pace of its owner, which a showtime of others slows down. A cancel ends it early.</summary>
    protected async Task WaitAtOwnPace(float seconds, Work work)
    {
        for (float time = 0; time < seconds && !work.IsCancelled;)
        {
            time += GameTime.Delta * (AbilitySource.Stats?.GetStatValue(Stat.TimeScale) ?? 1);
            await Wait.NextFrame();
        }
    }

    /// <summary>Something that takes a module time.</summary>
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
