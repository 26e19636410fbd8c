/*
 * Copies what a small card shows from a hero's definition and state once, on construction, so a
 * later level or rank needs a new model.
 */
using Engine.Ui;

namespace Talvik.Roster;

/// <summary>A hero's small card, or an empty one.</summary>
public sealed class CharacterPanelMiniModel
{
    public Sprite? Icon;
    public Sprite? RarityFrame;
    public CharacterRole Role;
    public ElementIconModel Element = new(null);
    public int Level;
    public int PowerLevel;

    public CharacterPanelMiniModel()
    {
    }

    public CharacterPanelMiniModel(CharacterConfig character, CharacterState state)
    {
        Icon = character.Icon;
        RarityFrame = character.Rarity?.SmallRarityFrame;
        Role = character.Role;
        Element = new ElementIconModel(character.StatsConfig?.Type);
        Level = state.Level;
        // 0 for a hero without stats; Level above counts from 0.
        PowerLevel = character.GetPowerLevel(state);
    }
}
