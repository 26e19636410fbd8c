namespace Engine.Ui;

/// <summary>Which parts of the interface cover which: later ones lie on top.</summary>
public enum CanvasLayer
{
    /// <summary>Signs that stand in the world.</summary>
    World,
    Hud,
    Screens,
    Dialogue,
    /// <summary>Points at controls and keeps the player from others.</summary>
    Pointer,
    Tutorial,
    /// <summary>Stops every touch for a while.</summary>
    Blocker,
    Pause,
    /// <summary>Transitions between places.</summary>
    Overlay,
    Debug,
    Reports,
}
