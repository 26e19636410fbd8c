namespace Talvik.Tutorials;

/// <summary>Whether the game teaches, and whether it plays the lessons itself.</summary>
public struct TutorialConfig
{
    public bool TutorialsEnabled;
    public bool AutoPlayTutorial;
}
