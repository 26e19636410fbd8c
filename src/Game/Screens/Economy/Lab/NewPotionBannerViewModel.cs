/*
 * Announces a newly gained potion: each banner model from PotionCraftingService fills in the icon,
 * name and colour, then starts the animation and the sound. The animation also takes the banner
 * away, so nothing here hides it.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The "+1" that slides in when a brew is claimed.</summary>
public sealed class NewPotionBannerViewModel : AbstractViewModel<NewPotionBannerModel>
{
    /// <summary>Brings the banner in and takes it away again.</summary>
    [Authored(Required = true)] private AbstractTweener _newPotionBannerAnim = null!;
    [Authored(Required = true)] private Image _newPotionBannerIcon = null!;
    [Authored(Required = true)] private Label _newPotionBannerLabel = null!;

    /// <summary>Graphics that take the potion's colour.</summary>
    [Authored] private Graphic[] _newPotionBannerElements = [];
    [Authored] private AudioDefinition? _sound;

    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;
    [Inject] private readonly AudioService _audioService = null!;

    protected override void OnStarted() => Keep(_potionCraftingService.ObserveNewPotionBanner().Subscribe(model => Model = model));

    protected override void OnModelChanged()
    {
        // A null model is passed over, so it does not cut off a banner that is still moving.
        if (Model is not { } banner) return;

        _newPotionBannerIcon.Sprite = banner.Icon;
        _newPotionBannerLabel.Text = "+1 " + banner.Name;
        foreach (var element in _newPotionBannerElements) element.Colour = banner.Colour;
        // Starts after the content is set, so that the banner does not slide in with the previous
        // potion.
        _newPotionBannerAnim.Play();
        _audioService.PlaySFX(_sound);
    }
}
