using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Screens.Story;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>What a great boss says as it falls, with nothing else in sight. A click anywhere ends it.</summary>
public sealed class LastWordsSign : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored(Required = true)] private BarkPanel _words = null!;
    [Authored(Required = true)] private Button _skipButton = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeInTime = 0.12f;

    [Inject] private readonly BossFallService _bossFallService = null!;

    private CancellationTokenSource? _fade;

    protected override void OnStarted()
    {
        _canvasGroup.Alpha = 0;
        Object.Active = false;
        Keep(_bossFallService.ObserveFalling.Skip(1).Subscribe(Show));
        Keep(_skipButton.Clicked.Subscribe(_ => _bossFallService.Skip()));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _fade);

    /// <summary>The words leave without a fade, because the heroes' cards come back to their place in the same moment.</summary>
    private void Show(BaseStats? boss)
    {
        if (boss?.ComponentCache.GetCachedComponent<EntityConfig>() is EnemyConfig foe) _words.Dress(foe.LastWords, foe.GenerateSpeakerDefinition());
        UIUtils.Fade(_canvasGroup, fadeIn: boss != null, boss != null ? _fadeInTime : 0, disableOnCompleteOut: true,
            cancellationToken: ThreadingUtils.Restart(ref _fade)).Detach();
    }
}
