namespace Talvik.Cutscenes;

/// <summary>What a cutscene shows. This plain one shows nothing.</summary>
public class BaseCutsceneData
{
    public virtual CutsceneType CutsceneType => CutsceneType.None;
}
