namespace Talvik.Tutorials;

/// <summary>What has just become of a lesson.</summary>
public enum TutorialState
{
    ToDo = 0,
    Started = 1,

    /// <summary>A later step has begun.</summary>
    InProgress = 2,
    Completed = 3,
}
