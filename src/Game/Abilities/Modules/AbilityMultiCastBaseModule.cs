using Engine.Content;
using R3;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>One cast lands several times in a row, each time a step further. Once it has fired, nothing stops the later ones.</summary>
public sealed class AbilityMultiCastBaseModule : AbilityBaseModule
{
    [Authored(Min = 1)] private int _castAmount = 1;

    /// <summary>Seconds between two casts.</summary>
    [Authored] private float _timeBetweenCasts;

    /// <summary>Offset from one cast to the next, in the caster's space. The first cast is already moved once.</summary>
    [Authored] private Vector3 _positionTransformation;

    /// <summary>Degrees by which each cast is turned further.</summary>
    [Authored] private float _rotationTransformation;

    /// <summary>The first cast's shape is so many times as large, the second twice that; 0 changes nothing.</summary>
    [Authored] private float _scaleTransformation;

    private readonly CompositeDisposable _channelDisposables = [], _castDisposables = [];
    private (Vector3 Position, Quaternion Rotation)[] _castPoses = [];

    public int CastAmount => _castAmount;
    public float TimeBetweenCasts => _timeBetweenCasts;

    private AbilityTargetModule Aim => BaseAbility.TargetModule;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _castPoses = new (Vector3, Quaternion)[_castAmount];
        Keep(_channelDisposables);
        Keep(_castDisposables);
    }

    public override void Cancel() => _castDisposables.Clear();

    /// <summary>Lays out every cast, and shows where it will land.</summary>
    public override void ChannelAbility(BaseStats? initialTarget) => Schedule(_channelDisposables, step =>
    {
        if (BaseAbility.WasCalledOff) return; // a ring on the floor promises a blow
        Aim.Activate(initialTarget == null ? [] : [initialTarget]);
        Transform(step);
        _castPoses[step] = (Aim.TargetPosition, Aim.TargetRotation);
        BaseAbility.OnChannelBehaviour(Aim.GetTargets(initialTarget));
        Aim.ResetTransformation(BaseAbility);
    });

    public override void CastAbility(BaseStats? initialTarget)
    {
        SetActive(true);
        Schedule(_castDisposables, step =>
        {
            Transform(step);
            Aim.SetLockedTargetPosition(_castPoses[step].Position);
            Aim.SetLockedTargetRotation(_castPoses[step].Rotation);
            BaseAbility.OnCastBehaviour(Aim.GetTargets(initialTarget));
            Aim.ResetTransformation(BaseAbility);
            if (step + 1 == _castAmount)
                _castDisposables.Add(BaseAbility.ObserveFiring.Where(static firing => !firing).Take(1).Subscribe(_ => SetActive(false)));
        });
    }

    private void Schedule(CompositeDisposable timers, Action<int> takeStep)
    {
        timers.Clear();
        foreach (int step in Enumerable.Range(0, _castPoses.Length))
            timers.Add(Observable.Timer(Ability.AbilityDelay(_timeBetweenCasts * step)).Subscribe(_ => takeStep(step)));
    }

    private void Transform(int step) => Aim.ApplyTransformation(BaseAbility, AbilitySource,
        _positionTransformation * (step + 1), _rotationTransformation * (step + 1), _scaleTransformation * (step + 1));
}
