using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The note on which a skill's next level is bought, by holding its button.</summary>
public sealed class SkillTreeNodePurchaseViewModel : SkillNoteViewModel<SkillTreeNodePurchaseModel>
{
    /// <summary>Says how many points must go into the tree first.</summary>
    [Authored(Required = true)] private Label _skillPointsRequiredText = null!;

    /// <summary>Stands below it: whoever saves points wants to know for what.</summary>
    [Authored(Required = true)] private Label _lockedPriceText = null!;

    /// <summary>Names the price while too few points are left for it.</summary>
    [Authored(Required = true)] private Label _tooDearText = null!;

    /// <summary>Shown when all levels of the skill are learnt.</summary>
    [Authored(Required = true)] private SceneObject _masteredLayout = null!;

    /// <summary>The price on the button.</summary>
    [Authored(Required = true)] private Label _upgradeText = null!;
    [Authored(Required = true)] private HoldToSelect _purchaseButton = null!;

    /// <summary>Seconds for which the note stays after a purchase.</summary>
    [Authored] private float _purchaseDelay = 1;
    [Authored] private AudioDefinition? _purchaseSound;

    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly AudioService _audioService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_purchaseButton.ObserveSelected().Subscribe(_ => Buy()));
        Keep(_skillTreeService.ObserveSkillTreeNodePurchaseInformation().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        base.OnModelChanged();
        if (Model is not { } model) return;
        _skillPointsRequiredText.Text = $"Requires {Points(model.SkillPointsRequired)} invested to unlock";
        _skillPointsRequiredText.Object.Active = model.NeedsMoreInvested;
        string price = $"Costs {Points(model.NodeCost)}.";
        _lockedPriceText.Text = price;
        _lockedPriceText.Object.Active = model.NeedsMoreInvested;
        _tooDearText.Text = $"{price}\n{(model.CanEarnMore ? "Later ranks bring more." : "Reset to choose anew.")}";
        _tooDearText.Object.Active = model is { IsTooDear: true, NeedsMoreInvested: false };
        _masteredLayout.Active = model.NodeModel.Level == model.NodeModel.MaxLevel;
        _upgradeText.Text = NumberTexts.Of(model.NodeCost);
        _purchaseButton.Reset();
        _purchaseButton.Object.Active = model.PurchaseEnabled;
    }

    private static string Points(int count) => $"{count} skill point{(count == 1 ? "" : "s")}";

    private void Buy()
    {
        if (Model is not { PurchaseEnabled: true } model) return;
        model.ConfirmButtonPressed?.Invoke(_purchaseDelay);
        Node.PlayPurchaseAnim();
        _audioService.PlaySFX(_purchaseSound);
    }
}
