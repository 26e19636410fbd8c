namespace Engine.Painting.Surfaces;

public enum SurfaceShape
{
    /// <summary>A rectangle with round corners, a pill or a circle.</summary>
    Round,

    /// <summary>The moving part of a bar: its start follows the bar's round end however short it is.</summary>
    Fill,

    /// <summary>A strip with torn ends.</summary>
    Tape,

    /// <summary>A strip that leans to the right.</summary>
    Slant,

    /// <summary>A star of many points, behind something great.</summary>
    Burst,

    /// <summary>Points from a bubble at what it speaks of. It covers the bubble's line where it is put.</summary>
    PointerDown,

    PointerUp,

    /// <summary>What round corners leave of their rectangle: it joins the pieces of a veil around something lit.</summary>
    Hole,
}
