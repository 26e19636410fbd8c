namespace Engine.Figures;

/// <summary>How finely figures and rooms are built.</summary>
/// <param name="FigureDetail">Factor on all segment counts of figures; without a value everyone who shows one says it.</param>
/// <param name="SmallestOutlined">Half the diagonal that a part needs to get an outline; likewise for shadows.</param>
public sealed record FigureProfile(float? FigureDetail, float RoomDetail, float SmallestOutlined, float SmallestShadow,
    float SmallestOutlinedInRooms)
{
    /// <summary>For players with a graphics card.</summary>
    public static readonly FigureProfile Fine = new(null, 1, 0.075f, 0.15f, 0.10f);

    /// <summary>For automated tests and slow machines, which draw on the processor.</summary>
    public static readonly FigureProfile Plain = new(0.45f, 0.6f, 0.11f, 0.22f, float.MaxValue);
}
