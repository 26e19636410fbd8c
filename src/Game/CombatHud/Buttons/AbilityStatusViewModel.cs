/*
 * Copies an ability's icon, cooldown and disabled state from the model to whichever of the
 * authored parts are set.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.UI;

namespace Talvik.CombatHud.Buttons;

public sealed class AbilityStatusViewModel : AbstractViewModel<AbilityStatusModel>
{
    [Authored] private Image? _icon;
    [Authored] private Image? _progressBar;
    [Authored] private SceneObject? _disabledOverlay;

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        if (_icon != null) _icon.Sprite = Model.Icon;
        // Runs against the progress: 0.25 leaves the bar three quarters full, 1 empties it.
        if (_progressBar != null) _progressBar.FillAmount = 1 - Model.CooldownProgress;
        if (_disabledOverlay != null) _disabledOverlay.Active = Model.Disabled;
    }
}
