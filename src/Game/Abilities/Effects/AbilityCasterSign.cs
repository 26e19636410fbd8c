using Engine.Content;
using Engine.Navigation;
using Engine.Objects;
using Engine.Values;
using Talvik.Common.Maths;
using Talvik.Presentation.Entities;

namespace Talvik.Abilities;

/// <summary>
/// Marks a caster until the cast lands, and draws a line from the caster to the ring on the floor. A bright line around the body keeps it apart from
/// all who stand near.
/// </summary>
public sealed class AbilityCasterSign : AbilityVisualEffectSign
{
    /// <summary>Of a caster, in metres.</summary>
    private const float UsualRadius = 0.7f;

    /// <summary>Drawn 1 long. It is stretched along the floor from the caster to the edge of the ring.</summary>
    [Authored(Required = true)] private Transform _link = null!;

    /// <summary>All around the caster. It grows with the caster's radius, but less: behind a boss it would otherwise hide whoever stands there.</summary>
    [Authored(Required = true)] private Transform _mark = null!;

    /// <summary>The star behind the caster. Only it steps back for another sign: walls are there until they break.</summary>
    [Authored(Required = true)] private SceneObject _star = null!;

    [Authored] private Colour _rim = Colour.White;

    private EntityMaterialsController? _body;
    private Vector3? _ringCentre;
    private float _ringRadius;

    public override void SetupVFX()
    {
        base.SetupVFX();
        if (Ability is not { } ability) return;
        if (ability.CastType == AbilityCastType.AbilityPosition) (_ringCentre, _ringRadius)
            = (ability.TargetModule.TargetPosition, ability.ShapeSecondarySize);
        _mark.LocalScale = new Vector3(MathF.Sqrt((AbilitySource?.Object.Get<Walker>()?.Radius ?? UsualRadius) / UsualRadius));
        _body = AbilitySource?.Object.Get<EntityMaterialsController>();
        Begin(ability);
    }

    private protected override void Follow(Vector3 place) => _ringCentre = place;

    private protected override void Fill(float share)
    {
        if (AbilitySource is not { IsDestroyed: false } caster) return;
        _star.Active = !IsQuiet;
        _body?.SetRim(IsQuiet ? default : _rim);
        Transform.Position = caster.Transform.Position;
        var way = ((_ringCentre ?? Transform.Position) - Transform.Position).WithY(0);
        float length = way.Length() - _ringRadius;
        _link.Object.Active = length > 0 && !IsQuiet;
        if (!_link.Object.Active) return;
        _link.Rotation = Angles.LookRotation(way, Vector3.UnitY);
        _link.LocalScale = _link.LocalScale with { Z = length };
    }

    protected override void OnDestroyed() => _body?.SetRim(default);
}
