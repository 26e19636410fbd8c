/*
 * Fills a hero's card from its model and plays the motions around upgrading. Each model change
 * rewrites the whole card, and a locked hero gets a blackened portrait, a guess in place of the
 * name and no details. Nearly all parts are optional, so differently authored cards can leave some
 * out. The upgrade motion is apart from this: it runs only when a caller asks for it, and a model
 * change neither starts nor stops it.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>A hero's card. Whoever is not found yet is a black shape without a name.</summary>
public sealed class CharacterPanelViewModel : AbstractViewModel<CharacterPanelModel>
{
    [Authored] private Label? _nameText;

    /// <summary>Stands where the name would, while the hero is not found yet.</summary>
    [Authored] private Label? _unknownName;
    [Authored] private Image? _icon;

    /// <summary>A second image of the portrait, for an effect.</summary>
    [Authored] private Image? _iconVfx;
    [Authored] private Image? _rarityFrame;
    [Authored] private bool _useSmallRarityFrame;
    [Authored] private Sprite? _lockedRarityFrame;

    /// <summary>Takes the colour of the clique.</summary>
    [Authored] private Image? _background;
    [Authored] private Image? _classIcon;
    [Authored] private SceneObject? _classLayout;
    [Authored] private ElementIconViewModel? _element;
    [Authored] private Label? _levelText;
    [Authored] private RankPipPoolViewModel? _rankPips;
    [Authored] private SceneObject? _levelLayout;
    [Authored] private Label? _powerLevel;
    [Authored] private SceneObject? _canUpgradeLayout;

    /// <summary>Plays as long as the hero can be upgraded.</summary>
    [Authored] private ComplexTweener? _canUpgradeFrame;

    /// <summary>Played when the hero has been upgraded.</summary>
    [Authored] private ComplexTweener? _upgradeTweener;

    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    public void PlayUpgradeAnim()
    {
        // Puts back the state of a motion that may still run, so that repeated upgrades don't
        // build on a half-played pose.
        CancelUpgradeAnim();
        _upgradeTweener?.Play();
    }

    public void CancelUpgradeAnim()
    {
        _upgradeTweener?.RestoreState();
        _upgradeTweener?.Stop();
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        ShowName(model);
        _unknownName?.ShowUnlessEmpty(model.Locked ? model.Guess : null);
        // The sprite is tinted black rather than swapped, so its outline still shows. White gives
        // the true colours back once the hero is found.
        if (_icon != null) (_icon.Sprite, _icon.Colour) = (model.Icon, model.Locked ? Colour.Black : Colour.White);
        _iconVfx?.Sprite = model.Icon;
        _rarityFrame?.Sprite = model.Locked ? _lockedRarityFrame : _useSmallRarityFrame ? model.SmallRarityFrame : model.RarityFrame;
        // A locked hero counts as having no colour and falls back to the neutral one, as does a
        // hero without a clique.
        _background?.Colour = (model.Locked ? null : model.Element.Colour) ?? _noElementColour;
        _classIcon?.Sprite = _characterRoleVisuals.GetVisuals(model.Role).Icon;
        _element?.Model = model.Element;
        _levelText?.Text = NumberTexts.Of(model.Level + 1);
        // Ranks count from zero, so there is one pip more than MaxRank. With MaxRank 3 and Rank 1
        // there are four pips, and the first two are lit.
        _rankPips?.Model = [.. Enumerable.Range(0, model.MaxRank + 1).Select(rank => new RankPipModel { Active = model.Rank >= rank })];
        _powerLevel?.Text = NumberTexts.Of(model.PowerLevel);
        // These would give away details of a hero not found yet; parts that are not authored are
        // null and skipped.
        foreach (var known in (SceneObject?[])[_classLayout, _element?.Object, _rankPips?.Object, _levelLayout, _powerLevel?.Object])
            known?.Active = !model.Locked;
        _canUpgradeLayout?.Active = model.CanUpgrade && !model.Locked;
        ShowUpgradeFrame(model.CanUpgrade);
    }

    private void ShowName(CharacterPanelModel model)
    {
        if (_nameText == null) return;
        _nameText.Text = model.Locked ? "" : model.Name;
        // Both branches set the gradient, so a card given another hero keeps no colours of the one
        // before.
        if (model.Locked) _nameText.SetGradient(Colour.White, Colour.White);
        else _nameText.SetGradient(model.NameUpperColour, model.NameLowerColour);
    }

    private void ShowUpgradeFrame(bool canUpgrade)
    {
        if (_canUpgradeFrame == null) return;
        _canUpgradeFrame.Object.Active = canUpgrade;
        // Every model change starts the motion afresh from its restored state, or leaves it
        // stopped there.
        _canUpgradeFrame.RestoreState();
        _canUpgradeFrame.Stop();
        if (canUpgrade) _canUpgradeFrame.Play();
    }
}
