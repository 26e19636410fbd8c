using Engine.Content;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Abilities;

/// <summary>Shows where an ability will land with two pieces: the whole area, and one that grows over it until the cast is over.</summary>
public sealed class AbilityTelegraph : AbilityVisualEffect
{
    /// <summary>Both are drawn 1 wide and 1 long.</summary>
    [Authored(Required = true)] private SceneObject _abilityEffectArea = null!;
    [Authored(Required = true)] private SceneObject _abilityEffectTelegraph = null!;

    private Vector3 _startScale, _finalScale;
    private float _timer, _castTime;
    private bool _runs;

    public override void SetupVFX()
    {
        base.SetupVFX();
        ColourByAllegiance(_abilityEffectArea);
        ColourByAllegiance(_abilityEffectTelegraph);
        if (Ability is not { } ability) return;
        var (p, s) = (ability.TargetShape.PrimaryMeasurement, ability.TargetShape.SecondaryMeasurement);
        var area = _abilityEffectArea.Transform;
        switch (ability.TargetShape.Shape)
        {
            case AbilityShapes.Sphere or AbilityShapes.Cone:
                area.LocalScale = new Vector3(s, 1, s);
                break;
            case AbilityShapes.Rectangle: // fills along its length
                area.LocalScale = new Vector3(p, 1, s);
                _startScale = new Vector3(p, 1, 0);
                break;
        }
        (_finalScale, _castTime) = (area.LocalScale, ability.CastTime);
        _abilityEffectTelegraph.Transform.LocalScale = _startScale;
        if (AbilityPlace() is { } place) Transform.Position = place;
        _runs = true;
    }

    public void TriggerAbility()
    {
        _runs = false;
        Object.Destroy(LingerTime);
    }

    protected override void OnFrame()
    {
        if (!_runs) return;
        _timer += GameTime.Delta;
        float share = _castTime > 0 ? Math.Clamp(_timer / _castTime, 0, 1) : 1;
        _abilityEffectTelegraph.Transform.LocalScale = Vector3.Lerp(_startScale, _finalScale, share);
        if (_timer >= _castTime) TriggerAbility();
    }
}
