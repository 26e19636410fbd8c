using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Dialogue;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A new hero greets the player. The way on appears when the intro has ended.</summary>
public sealed class CharacterUnlockScreenViewModel : RewardScreenViewModel<CharacterUnlockScreenModel>
{
    /// <summary>These four take the colours of the clique's palette.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Image _backgroundGradient = null!;
    [Authored(Required = true)] private Image _backgroundTopBanner = null!;
    [Authored(Required = true)] private Image _backgroundBottomBanner = null!;
    [Authored(Required = true)] private Label _characterName = null!;
    [Authored(Required = true)] private Label _characterIntro = null!;
    [Authored(Required = true)] private TemplateStand _characterPosition = null!;
    [Authored(Required = true)] private Image _roleIcon = null!;
    [Authored(Required = true)] private Label _roleName = null!;
    [Authored(Required = true)] private Label _tierText = null!;

    /// <summary>Lies behind the rarity's name and takes its colour.</summary>
    [Authored(Required = true)] private Image _tierBackground = null!;
    [Authored(Required = true)] private Label _powerLevelText = null!;
    [Authored(Required = true)] private ElementIconViewModel _element = null!;
    [Authored(Required = true)] private Button _elementButton = null!;
    [Authored(Required = true)] private SceneObject _abilityLayout = null!;
    [Authored(Required = true)] private Label _abilityName = null!;

    /// <summary>What the ability does, and the great trick.</summary>
    [Authored] private Label? _abilityDescription;
    [Authored(Required = true)] private Image _abilityIcon = null!;

    /// <summary>Shows the great trick, or the passive of who has none: that one they share with most others.</summary>
    [Authored(Required = true)] private SceneObject _passiveLayout = null!;
    [Authored(Required = true)] private Label _passiveKind = null!;
    [Authored(Required = true)] private Label _passiveName = null!;
    [Authored(Required = true)] private Image _passiveIcon = null!;

    /// <summary>Tells the great trick's picture from the card's, which is the same for some.</summary>
    [Authored] private SceneObject? _trickMark;

    /// <summary>The grounds of the abilities' icons, which take the clique's colour.</summary>
    [Authored] private Image[] _abilityGrounds = [];

    /// <summary>All that the page tells besides the name. It waits until the newcomer has been met.</summary>
    [Authored] private SceneObject[] _details = [];

    /// <summary>Seconds in which the newcomer is only looked at before anybody speaks.</summary>
    [Authored] private float _lookTime = 1.3f;

    /// <summary>Holds the dismiss button, and is hidden until the intro has ended.</summary>
    [Authored(Required = true)] private SceneObject _footerContianer = null!;

    /// <summary>Takes the newcomer along, and goes on. It appears with the dismiss button, whose keys it has while a place is free.</summary>
    [Authored(Required = true)] private Button _takeAlongButton = null!;
    [Authored(Required = true)] private Label _takeAlongText = null!;

    /// <summary>The power of whoever would leave, and the newcomer's.</summary>
    [Authored(Required = true)] private Label _powerChange = null!;

    /// <summary>The grounds of the button that the game advises, and of the other one. Nobody is advised to become weaker.</summary>
    [Authored] private Sprite? _advisedSprite, _plainSprite;
    [Authored] private ComplexTweener? _characterIntroTween;
    [Authored] private ComplexTweener? _revealTween;
    [Authored] private ComplexTweener? _raysTween;

    /// <summary>The shortest time between two fidgets of the figure, in seconds.</summary>
    [Authored] private float _minIdleDelay = 5;

    /// <summary>The longest time between two fidgets, in seconds.</summary>
    [Authored] private float _maxIdleDelay = 20;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject] private readonly AudioService _audioService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    protected override Observable<CharacterUnlockScreenModel?> Models(RewardService rewards) => rewards.ObserveCharacterUnlockModel();

    protected override void OnStarted()
    {
        base.OnStarted();
        OnClick(_takeAlongButton, static model => model.TakeAlongClicked + model.DismissClicked);
        Keep(_elementButton.Clicked.Subscribe(_ => Model?.OnElementClicked?.Invoke(_elementButton.Rect)));
    }

    protected override void OnDisabled()
    {
        foreach (var tween in (ComplexTweener?[])[_raysTween, _revealTween, _characterIntroTween]) tween?.Rewind();
    }

    protected override void Show(CharacterUnlockScreenModel model)
    {
        ShowColours(model);
        (_characterName.Text, _characterIntro.Text) = (model.CharacterName, model.CharacterIntro);
        (_roleIcon.Sprite, _roleName.Text) = (_characterRoleVisuals.GetVisuals(model.Role).Icon, model.Role.ToString());
        (_tierText.Text, _tierBackground.Colour) = (model.RarityName, model.RarityColour);
        _powerLevelText.Text = $"Power Level: {model.PowerLevel}";
        _element.Model = model.Element;
        (_abilityName.Text, _abilityIcon.Sprite) = (model.AbilityName, model.AbilityIcon);
        bool hasTrick = model.TrickName.Length > 0;
        _abilityDescription?.Text = model.AbilityDescription + (hasTrick ? $"\n{model.TrickName}: {model.TrickPromise}." : "");
        _trickMark?.Active = hasTrick;
        (_passiveName.Text, _passiveIcon.Sprite) = hasTrick ? (model.TrickName, model.TrickIcon) : (model.PassiveName, model.PassiveIcon);
        _passiveKind.Text = (hasTrick ? AbilityType.SuperchargeAbility : AbilityType.PassiveAbility).Word();
        _abilityLayout.Active = model.AbilityName.Length > 0 && model.AbilityIcon != null;
        _passiveLayout.Active = _passiveName.Text.Length > 0 && _passiveIcon.Sprite != null;
        _takeAlongText.Text = model.MakesRoom.Length == 0 ? "Take along" : $"Replace {model.MakesRoom}";
        _characterPosition.Show(model.CharacterPrefab);
        Advise(model);
        _audioService.PlaySFX(model.RevealSound);
        Run(Introduce(model));
        Run(_characterPosition.GreetAndFidget(_minIdleDelay, _maxIdleDelay));
    }

    private void Advise(CharacterUnlockScreenModel model)
    {
        _powerChange.ShowUnlessEmpty(model.MakesRoom.Length == 0 ? "" : $"Power {model.PowerThatLeaves} → {model.PowerLevel}");
        bool isAdvised = model.TakeAlongClicked != null && (model.MakesRoom.Length == 0 || model.PowerLevel > model.PowerThatLeaves);
        _takeAlongButton.Image?.Sprite = isAdvised ? _advisedSprite : _plainSprite;
        _footerContianer.Get<Image>()?.Sprite = isAdvised ? _plainSprite : _advisedSprite;
        // Nobody is sent home by a key that goes on.
        foreach (var key in _takeAlongButton.Object.GetAllBelow<Shortcut>(withInactive: true)) key.Enabled = model.MakesRoom.Length == 0;
    }

    private void ShowColours(CharacterUnlockScreenModel model)
    {
        var palette = model.BackgroundColourPalette;
        _background.Colour = palette?.BackgroundColour ?? _noElementColour;
        _backgroundGradient.Colour = palette?.GradientColour ?? _noElementColour;
        _backgroundTopBanner.Colour = palette?.BannerColour ?? _noElementColour;
        _backgroundBottomBanner.Colour = palette?.AltBannerColour ?? _noElementColour;
        foreach (var ground in _abilityGrounds) ground.Colour = model.BackgroundColour ?? _noElementColour;
    }

    private IEnumerator Introduce(CharacterUnlockScreenModel model)
    {
        _footerContianer.Active = _takeAlongButton.Object.Active = false;
        _raysTween?.Play();
        _revealTween?.Play();
        foreach (var detail in _details) detail.Active = model.Hello == null;
        if (model.Hello != null)
        {
            yield return new Pause(_lookTime, scaled: false);
            _dialogueService.SetDialogue(model.Hello);
            while (_dialogueService.IsTalking) yield return null;
            foreach (var detail in _details) detail.Active = true;
        }
        _characterIntroTween?.Play();
        while (_characterIntroTween is { Playing: true }) yield return null;
        _footerContianer.Active = true;
        _takeAlongButton.Object.Active = model.TakeAlongClicked != null;
    }
}
