namespace Talvik.Tutorials;

/// <summary>What testers do to lessons.</summary>
public sealed partial class FtueService
{
    /// <summary>Marks every lesson as done. A running lesson is not stopped.</summary>
    public void DebugCompleteAlltutorials() =>
        PublishCompleted([.. _tutorialsDatabase.GetAllContents().Select(static definition => definition.Id)]);

    /// <summary>Marks the lesson as done, and does not stop it if it is running.</summary>
    public void DebugCompleteTutorial(TutorialDefinition definition)
    {
        MarkCompleted(definition);
        PublishCompleted(_completedTutorials.Value);
    }

    public void DebugResetAllTutorials()
    {
        ClearTutorials();
        foreach (var definition in _tutorialsDatabase.GetAllContents()) DebugResetTutorial(definition);
    }

    /// <summary>Steps that were done in this run of the program stay so, and are passed through at once.</summary>
    public void DebugResetTutorial(TutorialDefinition definition)
    {
        if (_completedTutorials.Value.Remove(definition.Id)) SetupTutorial(definition);
        else if (definition == ActiveTutorial)
        {
            AbandonTutorial();
            _availableTutorials.Remove(definition);
            SetupTutorial(definition);
        }
        PublishCompleted(_completedTutorials.Value);
    }

    private void PublishCompleted(List<string> completed)
    {
        _completedTutorials.Value = completed;
        _saveService.Save();
    }
}
