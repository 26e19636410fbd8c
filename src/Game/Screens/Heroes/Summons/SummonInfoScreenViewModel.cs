using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Summons;

namespace Talvik.Screens.Heroes;

/// <summary>One summon from close up, with arrows to the others.</summary>
public sealed class SummonInfoScreenViewModel : SummonScreenViewModel<SummonInfoScreenModel>
{
    [Authored(Required = true)] private CommonSummonInfoViewModel _summonInfo = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    /// <summary>Equips the summon, also in place of another one, takes it off, or says how it is found.</summary>
    [Authored(Required = true)] private Button _equippedButton = null!;
    [Authored(Required = true)] private Button _nextButton = null!;
    [Authored(Required = true)] private Button _prevButton = null!;

    /// <summary>The tick, the padlock and the word on the equip button.</summary>
    [Authored(Required = true)] private Image _equippedImage = null!;
    [Authored(Required = true)] private Image _lockedImage = null!;
    [Authored(Required = true)] private Label _stateText = null!;

    /// <summary>The equip button's surface while a click equips, and otherwise.</summary>
    [Authored] private Sprite? _equipSprite;
    [Authored] private Sprite? _plainSprite;

    protected override void OnStarted()
    {
        base.OnStarted();
        OnClick(_dismissButton, model => model.DismissClicked);
        OnClick(_equippedButton, model => model.Swap?.SwapClicked ?? (() => model.EquipClicked?.Invoke(_equippedButton.Rect)));
        OnClick(_prevButton, model => model.PrevClicked);
        OnClick(_nextButton, model => model.NextClicked);
        Keep(SummonSelectionService.ObserveSummonInfoModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _summonInfo.Model = Model.CommonInfoModel;
        _equippedImage.Object.Active = Model.Equipped;
        _lockedImage.Object.Active = Model.Locked;
        _stateText.Text = Model.Locked ? "Locked" : Model.Equipped ? "Equipped"
            : Model.Swap is { } swap ? $"Swap with {swap.Equipped}" : "Equip";
        _equippedButton.Image?.Sprite = Model.Locked || Model.Equipped ? _plainSprite : _equipSprite;
        _equippedButton.Object.Active = Model.CanEquip;
        _prevButton.Object.Active = _nextButton.Object.Active = Model.CanNavigate;
    }
}
