using Engine.Cameras;
using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.UI;
using Talvik.Presentation.Effects;
using Talvik.UI;

namespace Talvik.Cutscenes;

/// <summary>
/// Shows a summoned creature on a stage of its own: it gets dark, the creature comes, it gets dark, and the fight goes on. Only once in a
/// run: from then on players know who comes, and want to fight. The game stands still behind it, so all of it moves in real time.
/// </summary>
public sealed class SummonCutsceneHandler : Behaviour, ICutsceneHandler
{
    private const int CameraPriority = 1000;

    /// <summary>Seconds from clear to dark.</summary>
    [Authored] private float _fadeTime = 0.25f;

    /// <summary>Dims the whole screen.</summary>
    [Authored(Required = true)] private CanvasGroup _fadeCanvasGroup = null!;

    /// <summary>Where the creature appears.</summary>
    [Authored(Required = true)] private SceneObject _summonParent = null!;
    [Authored(Required = true)] private VirtualCamera _camera = null!;
    [Authored(Required = true)] private Model _backgroundRenderer = null!;

    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject] private readonly UIService _uiService = null!;

    private readonly CancellationTokenSource _cancellationTokenSource = new();
    private bool _isShown, _hasPlayed;

    public CutsceneType CutsceneType => CutsceneType.Summon;

    public void StatCutscene(BaseCutsceneData cutsceneData, Action completed)
    {
        if (_hasPlayed) completed();
        else Play((SummonCutsceneData)cutsceneData, completed).Detach();
        _hasPlayed = true;
    }

    protected override void OnStarted()
    {
        _backgroundRenderer.Object.Active = false; // it was active only so that its figure is built ahead
        _cutsceneService.RegisterCutsceneHandler(this);
    }

    protected override void OnDestroyed()
    {
        _cutsceneService.UnregisterCutsceneHandler(this);
        ThreadingUtils.CancelAndDispose(_cancellationTokenSource);
        if (_isShown) _uiService.SetHudVisibility(HudElement.All);
    }

    private async Task Play(SummonCutsceneData data, Action completed)
    {
        var token = _cancellationTokenSource.Token;
        var summon = data.SummonTemplate?.Root.Copy(_summonParent);
        if (summon?.GetBelow<Model>() is { } creature) await creature.Ready; // or the fight would stay dark until its figure is built
        token.ThrowIfCancellationRequested();
        await UIUtils.Fade(_fadeCanvasGroup, fadeIn: true, _fadeTime, cancellationToken: token);
        var effect = data.Vfx?.Root.Copy(_summonParent);
        effect?.Active = false;
        foreach (var part in Object.GetAllBelow<EffectPart>(withInactive: true)) part.InRealTime = true;
        token.ThrowIfCancellationRequested(); // the scene may have ended meanwhile, and the HUD would stay hidden
        Show(true, data);
        FadeToClear().Detach();

        float waited = 0;
        if (summon?.GetBelow<Animator>() is { } animator)
        {
            animator.InRealTime = true;
            await Wait.RealSeconds(data.AnimationDelay, token);
            waited += data.AnimationDelay;
            if (data.AnimationStateName.Length > 0) animator.States.Play(data.AnimationStateName);
        }
        if (effect != null)
        {
            await Wait.RealSeconds(data.VfxSpawnDelay, token);
            waited += data.VfxSpawnDelay;
            effect.Active = true;
        }
        await Wait.RealSeconds(data.CutsceneDuration - waited, token);

        await UIUtils.Fade(_fadeCanvasGroup, fadeIn: true, _fadeTime, cancellationToken: token);
        Show(false, data);
        summon?.Destroy();
        effect?.Destroy();
        await FadeToClear();
        completed();

        Task FadeToClear() =>
            UIUtils.Fade(_fadeCanvasGroup, fadeIn: false, _fadeTime, disableOnCompleteOut: true, cancellationToken: token);
    }

    private void Show(bool stage, SummonCutsceneData data)
    {
        _isShown = stage;
        _camera.Priority = stage ? CameraPriority : 0;
        _camera.Object.Active = stage;
        _backgroundRenderer.Object.Active = stage;
        if (stage && data.BackgroundMaterial != null) _backgroundRenderer.Material = data.BackgroundMaterial;
        _uiService.SetHudVisibility(stage ? HudElement.None : HudElement.All);
    }
}
