namespace Talvik.Tutorials;

public sealed class TutorialsSaveData
{
    /// <summary>The one in progress, if any.</summary>
    public string? CurrentTutorial;
    public List<string>? CompletedTutorials;
}
