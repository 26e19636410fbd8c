using Engine.Loop;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>The picture that the player sees, in real pixels. Whoever shows it says how large it is.</summary>
public static class GameScreen
{
    /// <summary>The size for which everything is designed.</summary>
    public static readonly Vector2 Design = new(1280, 720);

    public static Vector2 Size { get => GameLoop.Current.ScreenSize; set => GameLoop.Current.ScreenSize = value; }
    public static float Width => Size.X;
    public static float Height => Size.Y;
    public static Area Area => new(0, 0, Width, Height);

    /// <summary>What no camera hole or round corner hides. On a desktop that is all of it.</summary>
    public static Area SafeArea
    {
        get => GameLoop.Current.SafeArea is { IsEmpty: false } area ? area : Area;
        set => GameLoop.Current.SafeArea = value;
    }

    /// <summary>Pixels for each unit of the design; what is left over stays free between the edges.</summary>
    public static float Scale => ScaleOf(Size);

    public static float ScaleOf(Vector2 size) => MathF.Max(0.01f, MathF.Min(size.X / Design.X, size.Y / Design.Y));
}
