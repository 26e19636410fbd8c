using Engine.Rendering;

namespace Engine.Cameras;

/// <summary>Where an eye is and how much it sees.</summary>
internal readonly record struct CameraPose(Vector3 Eye, Quaternion Rotation, float FieldOfView, float? OrthographicHeight)
{
    /// <summary>How much more than the designed width a wide window may show.</summary>
    private const float WidestShare = 1.12f;

    public static CameraPose Mix(CameraPose a, CameraPose b, float share) => new(
        Vector3.Lerp(a.Eye, b.Eye, share),
        Quaternion.Slerp(a.Rotation, b.Rotation, share),
        float.Lerp(a.FieldOfView, b.FieldOfView, share),
        a.OrthographicHeight is { } from && b.OrthographicHeight is { } to ? float.Lerp(from, to, share) : b.OrthographicHeight);

    /// <summary>
    /// The same shot in a window of another shape. A narrower one keeps the designed width in sight. A much wider one is cut at the top
    /// and bottom instead of showing more at the sides, where rooms end.
    /// </summary>
    public CameraPose FittedTo(float aspect, float designed)
    {
        float factor = HeightShown(aspect, designed);
        float view = CameraView.FieldOfViewFor(CameraView.HalfHeightOf(FieldOfView) * factor);
        return factor == 1 ? this : this with { FieldOfView = view, OrthographicHeight = OrthographicHeight * factor };
    }

    /// <summary>How much of a shot's height a window of this shape shows: below 1 it is cut.</summary>
    public static float HeightShown(float aspect, float designed) => Math.Clamp(aspect, designed, designed * WidestShare) / aspect;
}
