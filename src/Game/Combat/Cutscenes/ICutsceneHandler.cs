namespace Talvik.Cutscenes;

/// <summary>Plays the cutscenes of one kind.</summary>
public interface ICutsceneHandler
{
    CutsceneType CutsceneType { get; }

    /// <param name="completed">To be called at the end, whatever happens.</param>
    void StatCutscene(BaseCutsceneData cutsceneData, Action completed);
}
