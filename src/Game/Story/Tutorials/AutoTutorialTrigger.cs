namespace Talvik.Tutorials;

/// <summary>Begins as soon as the lesson is available.</summary>
public sealed class AutoTutorialTrigger : BaseTutorialTrigger
{
    public override void Initialize() => _triggeredSubject.Value = true;
}
