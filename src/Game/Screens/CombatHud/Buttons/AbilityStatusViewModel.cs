/*
 * Paints an ability's state onto optional widgets as the model changes; a null model leaves them
 * as they were.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.UI;

namespace Talvik.Screens.CombatHud;

public sealed class AbilityStatusViewModel : AbstractViewModel<AbilityStatusModel>
{
    [Authored] private Image? _icon;
    [Authored] private Image? _progressBar;
    [Authored] private SceneObject? _disabledOverlay;

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        _icon?.Sprite = Model.Icon;
        // Turned round, so the bar grows towards readiness: 0.25 left fills 0.75.
        _progressBar?.FillAmount = 1 - Model.CooldownProgress;
        _disabledOverlay?.Active = Model.Disabled;
    }
}
