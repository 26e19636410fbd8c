namespace Talvik.Common.Tween;

/// <summary>A state of a <see cref="TweenAnimator"/>.</summary>
public sealed class TweenState
{
    public string Name = "";

    /// <summary>A tag by which code recognises the state, whatever its name.</summary>
    public string Tag = "";

    /// <summary>Played when the state begins.</summary>
    public AbstractTweener? Animation;

    /// <summary>Seconds until the next state follows by itself.</summary>
    public float Length;
    public string? Next;

    /// <summary>Counts as a looping state: it lasts until a trigger leads on.</summary>
    public bool Loops;
}

/// <summary>A call from outside that leads from one state to another. It waits until that state is there.</summary>
public sealed class TweenTrigger
{
    public string Name = "";

    /// <summary>The state in which the trigger is heard, and the state that it leads to.</summary>
    public string State = "", To = "";
}

/// <summary>A flag, set from outside, that leads back and forth between two states.</summary>
public sealed class TweenSwitch
{
    public string Name = "";

    /// <summary>The states for the flag's two values.</summary>
    public string Off = "", On = "";
}
