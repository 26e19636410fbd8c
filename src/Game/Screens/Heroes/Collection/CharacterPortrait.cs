using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Text;
using Talvik.Roster;

namespace Talvik.Screens.Heroes;

/// <summary>A hero's face and level, for whoever knows the hero by id only.</summary>
public sealed class CharacterPortrait : Behaviour
{
    [Authored(Required = true)] private Image _image = null!;
    [Authored(Required = true)] private Label _level = null!;

    [Inject] private readonly CharacterService _characterService = null!;

    /// <param name="level">Counted from 0.</param>
    public void SetCharacter(string id, int level)
    {
        _image.Sprite = _characterService.CharacterConfig(id)?.Icon;
        _level.Text = NumberTexts.Of(level + 1);
    }
}
