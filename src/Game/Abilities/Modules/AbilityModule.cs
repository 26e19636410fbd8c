using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Characters.Stats;
using Talvik.Installers;

namespace Talvik.Abilities;

/// <summary>One thing that an ability does, or one rule that it follows. Each owner of the ability has a copy, which finds its services when it is set up.</summary>
public abstract class AbilityModule : Asset
{
    private readonly CurrentValue<bool> _isActive = new(false);
    private readonly CompositeDisposable _timers = [];
    private DisposableBag _lifetime;
    private Ability? _ability;
    private int _works, _cancels;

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
        _cancels++;
        _timers.Dispose();
        _lifetime.Dispose();
        OnDestroyed();
    }

    protected virtual void OnDestroyed()
    {
    }

    /// <summary>Ends the subscription when the module is destroyed.</summary>
    protected void Keep(IDisposable subscription) => _lifetime.Add(subscription);

    /// <summary>Makes the module active until this work and all other that was begun has ended.</summary>
    protected Work Begin()
    {
        _works++;
        SetActive(true);
        return new Work(this);
    }

    /// <summary>Works for so many seconds of game time and then takes the step, unless it is cancelled before.</summary>
    protected void After(float seconds, Action step)
    {
        var work = Begin();
        IDisposable? timer = null;
        timer = Observable.Timer(Ability.AbilityDelay(seconds)).Subscribe(_ =>
        {
            _timers.Remove(timer!);
            try
            {
                step();
            }
            finally
            {
                work.End();
            }
        });
        _timers.Add(timer);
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
