using Engine.Ui;
using Talvik.Roster;

namespace Talvik.Screens.CombatHud;

/// <summary>The values on a hero's panel.</summary>
public sealed class CombatCharacterPanelModel
{
    public string CharacterId = "";
    public Sprite? CharacterIcon;
    public Sprite? RarityFrame;

    /// <summary>The hero's level, counted from 0.</summary>
    public int Level;
    public ElementIconModel? Type;
    public float Health;
    public float MaxHealth;
    public bool SuperchargeActive;
    public Action? OnClicked;
}
