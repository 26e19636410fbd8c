using Engine.Content;
using Engine.Loop;
using Engine.Rendering.Effects;

namespace Talvik.Abilities;

/// <summary>Shows where an ability will land: a disc, ring or cone that is full when the cast is over.</summary>
public sealed class AbilityCircularTelegraph : AbilityVisualEffect
{
    private const string _outsideRadiusId = "_OutsideRadius", _insideRadiusId = "_InsideRadius", _angleId = "_Angle", _tintId = "_Tint", _gradientFill = "_GradientFill";

    [Authored(Required = true)] private GroundSign _abilityEffectArea = null!;

    private float _timer, _castTime;
    private bool _runs;

    public override void SetupVFX()
    {
        base.SetupVFX();
        if (Ability is not { } ability) return;
        _castTime = ability.CastTime;
        var (p, s) = (ability.TargetShape.PrimaryMeasurement, ability.TargetShape.SecondaryMeasurement);
        var (scale, inside, angle) = ability.TargetShape.Shape switch
        {
            AbilityShapes.Sphere => (new Vector3(s, 1, s), p / s, 1f),
            AbilityShapes.Rectangle => (new Vector3(p, 1, s), 0, 1),
            AbilityShapes.Cone => (new Vector3(s, 1, s), 0, p / 360),
            _ => (Vector3.Zero, 0, 1),
        };
        Transform.LocalScale = scale;
        var material = _abilityEffectArea.Material;
        material.SetFloat(_outsideRadiusId, 1);
        material.SetFloat(_insideRadiusId, inside);
        material.SetFloat(_angleId, angle);
        material.SetFloat(_gradientFill, 0);
        material.SetColour(_tintId, GetAllegianceColour());
        if (AbilityPlace() is { } place) Transform.Position = place;
        _runs = true;
    }

    /// <summary>It has landed: the sign fades.</summary>
    public void TriggerAbility()
    {
        _runs = false;
        Object.Destroy(LingerTime);
    }

    protected override void OnFrame()
    {
        if (!_runs)
        {
            _abilityEffectArea.Strength = LingerTime > 0 ? MathF.Max(0, _abilityEffectArea.Strength - GameTime.Delta / LingerTime) : 0;
            return;
        }
        _timer = MathF.Min(_timer + GameTime.Delta, _castTime);
        _abilityEffectArea.Material.SetFloat(_gradientFill, _castTime > 0 ? _timer / _castTime : 1);
        if (_timer >= _castTime || (Ability!.CastType == AbilityCastType.Self && AbilitySource?.Stats is null or { IsDead: true })) TriggerAbility();
    }
}
