using Engine.Content;
using Engine.Objects;

namespace Talvik.Abilities;

/// <summary>Shows where an ability will land with two pieces: the whole area, and one that grows over it.</summary>
public sealed class AbilityTelegraph : AbilityVisualEffectSign
{
    /// <summary>Both are drawn 1 wide and 1 long.</summary>
    [Authored(Required = true)] private SceneObject _abilityEffectArea = null!;
    [Authored(Required = true)] private SceneObject _abilityEffectTelegraph = null!;

    private Vector3 _startScale, _finalScale;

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
        _finalScale = area.LocalScale;
        Begin(new LandingClock(ability));
    }

    private protected override void Fill(float share) =>
        _abilityEffectTelegraph.Transform.LocalScale = Vector3.Lerp(_startScale, _finalScale, share);
}
