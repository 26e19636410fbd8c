namespace Engine.Painting.Surfaces;

/// <summary>What hovering, pressing and disabling do to any button.</summary>
public sealed record StateStyle
{
    /// <summary>How much of the way to white the face goes under the mouse.</summary>
    public float HoverLight { get; init; }

    /// <summary>Width of the white edge around it.</summary>
    public float HoverEdge { get; init; }

    /// <summary>How far a pressed button goes down.</summary>
    public float PressDepth { get; init; }

    /// <summary>Colour of the cut edge of what is chosen.</summary>
    public Rgba ChosenEdge { get; init; }

    public Shade DisabledFace { get; init; }

    public Rgba DisabledLip { get; init; }
}
