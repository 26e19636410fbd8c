using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Engine.Values;
using R3;
using Talvik.Allegiance;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A visual effect of an ability. Its maker places it, binds it and sets it up; each kind decides when it ends.</summary>
public abstract class AbilityVisualEffect : Behaviour
{
    /// <summary>Seconds that the effect stays visible after it has ended.</summary>
    [Authored] private float _visualsLingerTime;

    [Inject] private readonly DamageDisplayConfig _factionColours = null!;

    private readonly List<Animator> _animators = [];
    private readonly List<EffectPart> _parts = [];
    private BaseStats? _target;

    /// <summary>None for an unbound effect, such as a hit flash.</summary>
    public Ability? Ability { get; private set; }
    public AbstractAbilitySet? AbilitySource { get; private set; }
    public BaseStats? AbilityTarget => _target is { IsDestroyed: false } ? _target : null;

    /// <summary>Seconds that the ability's effect lasts.</summary>
    public float Duration { get; private set; }
    public float LingerTime => _visualsLingerTime;

    /// <summary>Binds the effect to an ability, its caster and its target.</summary>
    public void CreateVFX(Ability? ability, AbstractAbilitySet? abilityStart, BaseStats? abilityEnd)
    {
        if (ability != null) (Ability, Duration) = (ability, ability.Duration);
        AbilitySource = abilityStart;
        _target = abilityEnd;
    }

    public virtual void UpdateTarget(BaseStats? target) => _target = target;

    /// <summary>Starts the effect. Its animations follow the caster's time scale.</summary>
    public virtual void SetupVFX()
    {
        if (AbilitySource is not { IsDestroyed: false, Stats: { } caster }) return;
        Object.GetAllBelow(_animators);
        Object.GetAllBelow(_parts);
        Keep(caster.ObservableStatValue(Stat.TimeScale).Subscribe(scale =>
        {
            OnTimeScaleUpdated(scale);
            foreach (var animator in _animators) animator.Speed = scale;
            foreach (var part in _parts) part.Speed = scale;
        }));
    }

    public void SetLingerTime(float seconds) => _visualsLingerTime = seconds;

    /// <summary>The colour of the side at which the ability is aimed.</summary>
    public Colour GetAllegianceColour() => _factionColours.GetFactionColourConfig(IsAimedAtPlayer).TelegraphColour;

    /// <summary>The colour of "Break it!" or "Heal!", if that is what its maker's sign says: one word, one colour. Others keep their own.</summary>
    private protected Colour? FindCallColour() => Ability is not { } blow || AbilitySource is not { IsDestroyed: false, Stats: not null } ? null
        : FindColourOf(GreatBlows.CallOf(blow));

    private protected Colour? FindColourOf(BlowAnswer call) => _factionColours.FindCallColour(call);

    /// <summary>Gives every effect part below the object the allegiance colour.</summary>
    public void ColourByAllegiance(SceneObject target)
    {
        var colour = GetAllegianceColour();
        foreach (var part in target.GetAllBelow<EffectPart>()) part.Colour = colour;
    }

    /// <summary>Where the ability lands: on its target, as far ahead as it reaches, or where the cast has fixed it.</summary>
    internal Vector3? AbilityPlace()
    {
        if (Ability == null) return null;
        if (Ability.CastType != AbilityCastType.Target) return Ability.TargetModule.TargetPosition;
        if (AbilityTarget is { } target) return target.Transform.Position;
        return AbilitySource is { IsDestroyed: false } source
            ? source.Transform.Position + source.Transform.Forward * Ability.MaxRange
            : null;
    }

    protected virtual void OnTimeScaleUpdated(float timeScale)
    {
    }

    /// <summary>The fighter whose side gives the effect its colour. Without one it is the side that the caster fights against.</summary>
    private protected virtual BaseStats? ColouredAfter => AbilityTarget;

    private bool IsAimedAtPlayer
    {
        get
        {
            if (ColouredAfter is { } target) return target.GetAllegiance()?.IsPlayerAllegiance == true;
            return AbilitySource is { IsDestroyed: false } source
                && source.ComponentCache.GetCachedComponent<AssignedAllegiance>()?.IsPlayerAllegiance == false;
        }
    }
}
