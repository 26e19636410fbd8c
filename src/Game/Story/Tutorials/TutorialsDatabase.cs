using Engine.Content;
using Talvik.Common.Data;

namespace Talvik.Tutorials;

/// <summary>Everything that the game teaches.</summary>
public sealed class TutorialsDatabase : Database<TutorialDefinition>
{
    /// <summary>Told to the analytics, so that old and new lessons can be compared.</summary>
    [Authored] private int _tutorialVersion;

    public int TutorialVersion => _tutorialVersion;

    /// <summary>The highest index of all.</summary>
    public int LastStepIndex => _contents.Max(static tutorial => tutorial.Index);

    public TutorialDefinition? GetItemById(string id) => _contents.Find(tutorial => tutorial.Id == id);
}
