using Engine.Content;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>Fades, disables or opens up to the pointer everything in and below its object.</summary>
public sealed class CanvasGroup : UiBehaviour
{
    /// <summary>Opacity of everything inside, from 0 to 1. Invisible controls still take clicks.</summary>
    [Authored] private float _alpha = 1;

    /// <summary>When off, the pointer reaches what lies behind.</summary>
    [Authored] private bool _blocksPointer = true;

    /// <summary>When off, all controls inside are grey.</summary>
    [Authored] private bool _interactable = true;

    public float Alpha
    {
        get => _alpha;
        set => _alpha = Math.Clamp(value, 0, 1);
    }

    public bool BlocksPointer
    {
        get => _blocksPointer;
        set => _blocksPointer = value;
    }

    public bool Interactable
    {
        get => _interactable;
        set => _interactable = value;
    }

    /// <summary>Whether a group at or above it leaves nothing of this part to be seen.</summary>
    public static bool Hides(SceneObject part)
    {
        for (var at = part; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { Runs: true, Alpha: <= 0 }) return true;
        return false;
    }
}
