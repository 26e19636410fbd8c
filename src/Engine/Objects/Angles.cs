namespace Engine.Objects;

/// <summary>Rotations from and to degrees and directions, in the game's world: 0 looks along +z, 90 along +x.</summary>
public static class Angles
{
    /// <summary>Turns about z first, then x, then y.</summary>
    public static Quaternion ToRotation(Vector3 degrees)
    {
        var radians = Vector3.DegreesToRadians(degrees);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>Degrees from 0 to 360.</summary>
    public static Vector3 FromRotation(Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        float sine = Math.Clamp(-m.M32, -1, 1);
        bool upright = MathF.Abs(sine) > 0.99999f; // looking straight up or down, where turning and rolling are the same
        float yaw = upright ? MathF.Atan2(-m.M13, m.M11) : MathF.Atan2(m.M31, m.M33);
        float roll = upright ? 0 : MathF.Atan2(m.M12, m.M22);
        return new Vector3(Full(MathF.Asin(sine)), Full(yaw), Full(roll));
    }

    /// <summary>The rotation whose +z is the direction. None for a direction without length.</summary>
    public static Quaternion LookRotation(Vector3 direction, Vector3 up)
    {
        if (direction.LengthSquared() < 1e-10f) return Quaternion.Identity;
        var ahead = Vector3.Normalize(direction);
        var right = Vector3.Cross(up, ahead);
        if (right.LengthSquared() < 1e-10f) right = Vector3.Cross(Vector3.UnitZ, ahead);
        if (right.LengthSquared() < 1e-10f) right = Vector3.UnitX;
        right = Vector3.Normalize(right);
        var over = Vector3.Cross(ahead, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, over.X, over.Y, over.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1));
    }

    private static float Full(float radians)
    {
        float degrees = float.RadiansToDegrees(radians);
        if (MathF.Abs(degrees) < 1e-4f) return 0;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
