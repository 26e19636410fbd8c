/*
 * Shows one possible reward: its chance, its picture in one of two images, and a button to dismiss
 * it. Each model change passes ShowOrHide first, and nothing below that check runs unless it
 * returns true.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Loot;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>Something that can be won, with its chance.</summary>
public sealed class RewardItemPreviewViewModel : AbstractViewModel<RewardItemPreviewModel>
{
    [Authored] private Label? _dropRate;
    [Authored] private Image? _icon;

    /// <summary>Shows a hero's portrait in place of the icon.</summary>
    [Authored] private Image? _characterIcon;
    [Authored] private Button? _dismissButton;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override void OnStarted() => OnClick(_dismissButton, model => model.DismissClicked);

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        // The rate is a fraction: 0.125 gives "12.5 %", with a point in every culture and at most
        // two decimals.
        _dropRate?.ShowUnlessEmpty(Model.DropRate is { } rate ? FormattableString.Invariant($"{rate * 100:0.##} %") : null);
        Show(_icon, Model, !Model.UseCharacterIcon);
        Show(_characterIcon, Model, Model.UseCharacterIcon);
        _dismissButton?.Enabled = Model.DismissClicked != null;
    }

    private void Show(Image? image, RewardItemPreviewModel model, bool isUsed)
    {
        if (image == null) return;
        image.Object.Active = isUsed;
        image.Sprite = _rewardIconAssets.GetIcon(model.Type, model.Icon);
        // Set both ways, so that the black of a hidden reward does not stay on the next one.
        image.Colour = model.HideReward ? Colour.Black : Colour.White;
    }
}
