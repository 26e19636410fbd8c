using Engine.Content;
using Engine.Rendering;

namespace Talvik.Cutscenes;

/// <summary>The cutscene that presents a summoned creature.</summary>
public sealed class SummonCutsceneData : BaseCutsceneData
{
    public Template? SummonTemplate;
    public Material? BackgroundMaterial;
    [Authored(Names = NameKind.Animation)] public string AnimationStateName = "";

    /// <summary>Seconds before the animation.</summary>
    public float AnimationDelay = 0.5f;
    public Template? Vfx;

    /// <summary>Seconds before the effect.</summary>
    public float VfxSpawnDelay;

    /// <summary>Length of the whole cutscene in seconds, including both delays.</summary>
    public float CutsceneDuration = 4;

    public override CutsceneType CutsceneType => CutsceneType.Summon;
}
