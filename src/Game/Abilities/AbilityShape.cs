using Talvik.Common.Maths;

namespace Talvik.Abilities;

public enum AbilityShapes
{
    None = 0,
    Sphere = 1,
    Rectangle = 2,
    Cone = 3,
}

/// <summary>An area of effect, in the space of where the ability lands: +z is ahead. This base shape covers nothing.</summary>
public class AbilityShape
{
    public virtual AbilityShapes Shape => AbilityShapes.None;
    public virtual float PrimaryMeasurement { get; set; }
    public virtual float SecondaryMeasurement { get; set; }

    public virtual bool ContainsPoint(Vector3 pointLocal) => false;
    public virtual Vector3 Centre() => Vector3.Zero;
}

public sealed class AbilityShapeSphere : AbilityShape
{
    /// <summary>Radius of the hole in the drawn shape. Targets inside it are hit all the same.</summary>
    public float InnerRadius;
    public float OuterRadius;

    public override AbilityShapes Shape => AbilityShapes.Sphere;
    public override float PrimaryMeasurement { get => InnerRadius; set => InnerRadius = value; }
    public override float SecondaryMeasurement { get => OuterRadius; set => OuterRadius = value; }

    public override bool ContainsPoint(Vector3 pointLocal) => pointLocal.Length() < OuterRadius;
}

/// <summary>A strip straight ahead.</summary>
public sealed class AbilityShapeRectangle : AbilityShape
{
    public float Width;
    public float Height;

    public override AbilityShapes Shape => AbilityShapes.Rectangle;
    public override float PrimaryMeasurement { get => Width; set => Width = value; }
    public override float SecondaryMeasurement { get => Height; set => Height = value; }

    public override bool ContainsPoint(Vector3 pointLocal) =>
        pointLocal.Z > 0 && pointLocal.Z <= Height && MathF.Abs(pointLocal.X) <= Width / 2;

    public override Vector3 Centre() => new(0, 0, Height / 2);
}

public sealed class AbilityShapeCone : AbilityShape
{
    /// <summary>The cone's full opening angle, in degrees.</summary>
    public float Angle;
    public float Length;

    public override AbilityShapes Shape => AbilityShapes.Cone;
    public override float PrimaryMeasurement { get => Angle; set => Angle = value; }
    public override float SecondaryMeasurement { get => Length; set => Length = value; }

    public override bool ContainsPoint(Vector3 pointLocal) =>
        pointLocal.Length() < Length && MathF.Cos(Angle * MathUtils.Degrees2Radians / 2) <= pointLocal.SafeNormalise().Z;

    public override Vector3 Centre() => new(0, 0, Length / 2);
}
