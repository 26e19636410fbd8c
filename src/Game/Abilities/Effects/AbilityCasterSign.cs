using Engine.Content;
using Engine.Navigation;
using Engine.Objects;
using Engine.Values;
using Talvik.Common.Maths;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Entities;

namespace Talvik.Abilities;

/// <summary>
/// Marks a caster until the cast lands, and draws a line from the caster to the ring on the floor. A bright line around the body keeps it apart from
/// all who stand near.
/// </summary>
public sealed class AbilityCasterSign : AbilityVisualEffectSign
{
    /// <summary>Of a fighter, in metres.</summary>
    internal const float UsualRadius = 0.7f;

    /// <summary>Drawn 1 long. It is stretched along the floor from the caster to the edge of the ring.</summary>
    [Authored(Required = true)] private FloorStrip _link = null!;

    /// <summary>
    /// All around the caster. It grows with the caster's radius, but less: behind a boss it would otherwise hide whoever stands there.
    /// </summary>
    [Authored(Required = true)] private Transform _mark = null!;

    /// <summary>The star behind the caster. Only it steps back for another sign: walls are there until they break.</summary>
    [Authored(Required = true)] private Flash _star = null!;

    [Authored] private Colour _rim = Colour.White;

    private EntityMaterialsController? _body;
    private Colour _linkColour, _starColour;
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
        (_linkColour, _starColour) = (_link.Colour, _star.Colour);
        Begin(new LandingClock(ability));
    }

    private protected override void Follow(Vector3 place) => _ringCentre = place;

    private protected override void Fill(float share)
    {
        if (AbilitySource is not { IsDestroyed: false } caster) return;
        _star.Object.Active = !IsQuiet;
        _body?.SetRim(IsQuiet ? default : _rim);
        var call = FindCallColour();
        (_link.Colour, _star.Colour) = (call ?? _linkColour, call ?? _starColour);
        Transform.Position = AbilitySource.Stats is { } maker ? BlowMotion.FeetOf(maker) : caster.Transform.Position;
        StretchLink(((_ringCentre ?? Transform.Position) - Transform.Position).WithY(0));
    }

    /// <summary>Only the blow that the player is asked about has it: lines that cross lead nowhere.</summary>
    private void StretchLink(Vector3 way)
    {
        float length = way.Length() - _ringRadius;
        _link.Object.Active = length > 0 && !IsQuiet;
        if (!_link.Object.Active) return;
        _link.Transform.Rotation = Angles.LookRotation(way, Vector3.UnitY);
        _link.Transform.LocalScale = _link.Transform.LocalScale with { Z = length };
    }

    protected override void OnDestroyed() => _body?.SetRim(default);
}
