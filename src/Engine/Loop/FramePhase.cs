namespace Engine.Loop;

/// <summary>What happens in a frame, in this order. Drawing follows.</summary>
public enum FramePhase
{
    Input,
    /// <summary>Behaviours that became active are started, before any of them sees a frame.</summary>
    Starting,
    Streams,
    Behaviours,
    Services,
    Timers,
    /// <summary>Waits for the next frame, for seconds or for a condition go on.</summary>
    Waits,
    /// <summary>Streams that were put off by one frame.</summary>
    Delays,
    Walkers,
    Contacts,
    Animators,
    Late,
    /// <summary>Waits for the end of the frame go on.</summary>
    End,
    Destroying,
    /// <summary>What was created in this frame is started too, so that nobody sees a screen that has yet to hide itself.</summary>
    Revealing,
    /// <summary>The camera has moved too. Signs on the screen go to whomever they belong to, or they would tremble.</summary>
    Placing,
}
