using Engine.Content;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Screens.CombatHud;

/// <summary>Names the ability that was just cast, and its hero.</summary>
public sealed class AbilityCastSuccessBanner : CastBanner
{
    [Authored] private Label? _abilityName;
    [Authored] private Image? _abilityIcon;
    [Authored] private Label? _characterName;
    [Authored] private Image? _characterIcon;
    [Authored] private Image? _characterPortrait;

    /// <summary>Takes the colour of the hero's clique.</summary>
    [Authored] private Image? _background;

    /// <param name="news">Stands behind the hero's name, such as what a new level has brought.</param>
    public void Show(Character? character, Ability ability, string news = "")
    {
        if (character == null) return;
        _characterName?.Text = $"{character.Config.Name} {news}".TrimEnd();
        _characterIcon?.Sprite = character.Config.Icon;
        _characterPortrait?.Sprite = character.Config.Icon;
        if (_background != null && character.Stats.Type is { } element) _background.Colour = element.Colour;
        Show(ability);
    }

    public void Show(Ability ability)
    {
        _abilityName?.Text = ability.Name;
        _abilityIcon?.Sprite = ability.Icon;
        Show();
    }
}
