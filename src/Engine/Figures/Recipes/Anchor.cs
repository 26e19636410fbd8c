using Engine.Figures.Solids;

namespace Engine.Figures.Recipes;

/// <summary>A ball that others sit on, by the name of its id= field.</summary>
public sealed record Anchor(Superball Ball, Matrix4x4 Place, int Bone)
{
    /// <summary>Stands on the surface at azimuth and elevation: x to the side, y up along the ball, z away from it.</summary>
    public Matrix4x4 On(float azimuth, float elevation, float lift)
    {
        var (point, outwards) = Ball.At(float.DegreesToRadians(90 - elevation), float.DegreesToRadians(azimuth));
        var side = Vector3.Cross(Vector3.UnitY, outwards);
        side = side.LengthSquared() < 1e-4f ? Vector3.UnitX : Vector3.Normalize(side);
        var up = Vector3.Cross(outwards, side);
        point += outwards * lift;
        return new Matrix4x4(side.X, side.Y, side.Z, 0, up.X, up.Y, up.Z, 0, outwards.X, outwards.Y, outwards.Z, 0, point.X, point.Y,
            point.Z, 1) * Place;
    }
}
