using Engine.Content;
using Engine.Objects;

namespace Talvik.Abilities;

/// <summary>A lasting effect that is scaled to the ability's area.</summary>
public sealed class AbilityVisualEffectArea : AbilityVisualEffectLasting
{
    /// <summary>Drawn 1 wide and 1 long; they grow to the ability's size and take the colour of the side at which it is aimed.</summary>
    [Authored] private SceneObject[] _abilityEffectArea = [];

    /// <summary>Uses the override duration instead of lasting as long as the ability's effect.</summary>
    [Authored] private bool _useOverrideDuration;
    [Authored] private float _overrideDuration;

    /// <summary>Moved to the far end of a rectangular area.</summary>
    [Authored] private Transform? _collisionPlane;
    [Authored] private Vector3 _collisionLocalDirection = Vector3.UnitZ;

    public override void SetupVFX()
    {
        base.SetupVFX();
        foreach (var area in _abilityEffectArea) ColourByAllegiance(area);
        if (Ability != null) Grow(Ability.TargetShape);
        if (AbilityPlace() is { } place) Transform.Position = place;
        EndAfter(_useOverrideDuration ? _overrideDuration : Duration);
    }

    private void Grow(AbilityShape shape)
    {
        switch (shape.Shape)
        {
            case AbilityShapes.Rectangle:
                Scale(shape.PrimaryMeasurement, shape.SecondaryMeasurement);
                _collisionPlane?.LocalPosition = _collisionLocalDirection * shape.SecondaryMeasurement;
                break;
            case AbilityShapes.Sphere:
                Scale(shape.SecondaryMeasurement, shape.SecondaryMeasurement);
                _particleSystem?.Radius = shape.SecondaryMeasurement;
                break;
        }
    }

    private void Scale(float width, float length)
    {
        foreach (var area in _abilityEffectArea) area.Transform.LocalScale = new Vector3(width, 1, length);
    }
}
