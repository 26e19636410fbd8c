namespace Talvik.Tutorials;

/// <summary>Watches the game and points at what a realm quest needs. It never completes a step of a lesson.</summary>
public interface IRealmQuestHelperTask
{
    void Activate();

    void ClearDisposables();
}
