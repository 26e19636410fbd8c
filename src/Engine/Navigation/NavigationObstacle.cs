using Engine.Objects;

namespace Engine.Navigation;

/// <summary>Marks a prop that nobody can walk through. The floor leaves out its place when the room appears.</summary>
public sealed class NavigationObstacle : Behaviour
{
    private const int CornersWhenRound = 10;

    /// <summary>Width and depth in the object's own space.</summary>
    public Vector2 Size = Vector2.One;
    public bool Round;

    /// <summary>The obstacle's corners in world x and z.</summary>
    internal Vector2[] Outline()
    {
        var corners = new Vector2[Round ? CornersWhenRound : 4];
        for (int i = 0; i < corners.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos((i + 0.5f) * MathF.Tau / corners.Length);
            var direction = Round ? new Vector2(cosine, sine) : new Vector2(MathF.Sign(cosine), MathF.Sign(sine));
            corners[i] = Transform.ToWorld((direction * Size / 2).At(0)).Flat();
        }
        return corners;
    }
}
