using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Streams;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>What fills the picture for a moment in which the fight holds still. It fades in real time.</summary>
public abstract class MomentSign : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;

    private CancellationTokenSource? _fade;

    protected override void OnStarted()
    {
        _canvasGroup.Alpha = 0;
        Object.Active = false;
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _fade);

    protected void Fade(bool isShown, float time) =>
        UIUtils.Fade(_canvasGroup, isShown, time, disableOnCompleteOut: true, cancellationToken: ThreadingUtils.Restart(ref _fade)).Detach();
}
