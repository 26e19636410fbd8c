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

/// <summary>Who a mini-boss is, and what it has to say to whoever comes in.</summary>
public sealed class FirstWordsSign : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private BarkPanel _words = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeTime = 0.15f;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;

    private CancellationTokenSource? _fade;

    protected override void OnStarted()
    {
        _canvasGroup.Alpha = 0;
        Object.Active = false;
        Keep(_bossEntranceService.ObserveEntering.Skip(1).Subscribe(Show));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _fade);

    private void Show(BaseStats? boss)
    {
        if (EnemyConfig.Of(boss) is { } foe)
        {
            _name.Text = foe.Name;
            _words.Dress(foe.FirstWords, foe.GenerateSpeakerDefinition());
        }
        UIUtils.Fade(_canvasGroup, fadeIn: boss != null, _fadeTime, disableOnCompleteOut: true, cancellationToken: ThreadingUtils.Restart(ref _fade)).Detach();
    }
}
