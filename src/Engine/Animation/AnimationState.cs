namespace Engine.Animation;

/// <param name="Clip">What is seen meanwhile.</param>
public sealed record AnimationState(string Name, string Clip)
{
    public string Tag { get; init; } = "";

    /// <summary>The state that follows when the clip has ended. Without one the last picture stays.</summary>
    public string? Next { get; init; }

    /// <summary>
    /// When this state is played while the named one is shown, it skips its first seconds: the named one has shown that motion already.
    /// </summary>
    public (string State, float Seconds)? Continues { get; init; }

    /// <summary>For figures: the clip for walking, which takes over as "BlendX" and "BlendY" rise.</summary>
    public string? Walk { get; init; }

    /// <summary>For figures: how fast the shown pose follows the clip.</summary>
    public float Hurry { get; init; } = 34;

    /// <summary>For figures: a push on the spring that squashes them, when the state begins.</summary>
    public float Push { get; init; }

    /// <summary>For figures: the head looks about while they stand.</summary>
    public bool LooksAbout { get; init; }

    public int Hash { get; } = NameHash.Of(Name);
}
