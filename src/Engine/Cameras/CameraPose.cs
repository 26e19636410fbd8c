namespace Engine.Cameras;

/// <summary>Where an eye is and how much it sees.</summary>
internal readonly record struct CameraPose(Vector3 Eye, Quaternion Rotation, float FieldOfView, float? OrthographicHeight)
{
    public static CameraPose Mix(CameraPose a, CameraPose b, float share) => new(
        Vector3.Lerp(a.Eye, b.Eye, share),
        Quaternion.Slerp(a.Rotation, b.Rotation, share),
        float.Lerp(a.FieldOfView, b.FieldOfView, share),
        a.OrthographicHeight is { } from && b.OrthographicHeight is { } to ? float.Lerp(from, to, share) : b.OrthographicHeight);
}
