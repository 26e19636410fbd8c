/*
 * Shows a passive ability's icon and name, then plays the popup's animation; whether the object is
 * destroyed afterwards is up to whoever calls Setup.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.Tween;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells that a passive ability has answered.</summary>
public sealed class PassiveTriggerPopup : Behaviour
{
    [Authored] private Image? _passiveIcon;
    [Authored] private Label? _passiveNameText;
    [Authored] private AbstractTweener? _tweener;

    /// <summary>Seconds that the popup stays when it has no animation.</summary>
    [Authored] private float _destroyDelay = 2;

    public void Setup(PassiveAbility passive, bool destroyOnFinish)
    {
        _passiveIcon?.Sprite = passive.Icon;
        _passiveNameText?.Text = passive.Name;
        // The task is detached, so Setup returns while the animation still runs. The destroy delay
        // counts only where there is no tweener.
        if (_tweener != null) Play(_tweener, destroyOnFinish).Detach();
        else if (destroyOnFinish) Object.Destroy(_destroyDelay);
    }

    private async Task Play(AbstractTweener tweener, bool destroyOnFinish)
    {
        await tweener.PlayTask();
        if (destroyOnFinish) Object.Destroy();
    }
}
