using Engine.Objects;
using Engine.Rendering;
using Talvik.UI;

namespace Talvik.Tutorials;

/// <summary>The finger that singles out one thing on the screen.</summary>
public sealed record FingerPointerModel
{
    /// <summary>The rectangle that the finger points at, in pixels from the bottom left.</summary>
    public Area TargetScreenRect { get; init; }

    /// <summary>Dims everything outside the target.</summary>
    public bool DarkenBackground { get; init; }

    /// <summary>Swallows every click outside the target. Off only while the target cannot be reached on the screen.</summary>
    public bool BlockInput { get; init; }

    /// <summary>A counter beside the finger, if there is something to count.</summary>
    public int? RemainingClicks { get; init; }
    public Action? OnAreaClicked { get; init; }

    /// <summary>What the finger points at.</summary>
    public required SceneObject Target { get; init; }

    /// <summary>The target, if a click is not enough for it.</summary>
    public HoldToSelect? Held => Target.Get<HoldToSelect>();
}
