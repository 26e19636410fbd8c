using Engine.Ui;
using Engine.Values;

namespace Talvik.Roster;

/// <summary>A hero's card.</summary>
public sealed class CharacterPanelModel
{
    public bool Locked;

    /// <summary>Tokens needed to unlock the hero.</summary>
    public int UnlockCost;
    public int Tokens;
    public string Name = "";

    /// <summary>Stands for the name while the hero is not found yet.</summary>
    public string Guess = "";
    public Colour NameUpperColour = Colour.White;
    public Colour NameLowerColour = Colour.White;
    public Sprite? Icon;
    public Sprite? RarityFrame;
    public Sprite? SmallRarityFrame;
    public CharacterRole Role;
    public ElementIconModel Element = new(null);

    /// <summary>Level and ranks count from 0.</summary>
    public int Level;
    public int Rank;
    public int MaxRank;
    public int PowerLevel;
    public bool CanUpgrade;

    public CharacterPanelModel()
    {
    }

    public CharacterPanelModel(CharacterConfig character, CharacterState state, bool canUpgrade)
    {
        var ranks = character.StatsConfig?.RankConfig;
        Locked = !state.Unlocked;
        UnlockCost = ranks?.GetRank(0)?.TokenCost ?? 0;
        Tokens = state.Tokens;
        (Name, Guess) = (character.Name, character.Guess);
        if (character.Rarity is { } rarity) (NameUpperColour, NameLowerColour) = (rarity.TextUpperColour, rarity.TextLowerColour);
        Icon = character.Icon;
        RarityFrame = character.Rarity?.RarityFrame;
        SmallRarityFrame = character.Rarity?.SmallRarityFrame;
        Role = character.Role;
        Element = new ElementIconModel(character.StatsConfig?.Type);
        Level = state.Level;
        Rank = state.Rank;
        MaxRank = ranks?.GetMaxRank() ?? 0;
        PowerLevel = character.GetPowerLevel(state);
        CanUpgrade = canUpgrade;
    }

    /// <summary>A card for somebody who is yet to be discovered. The same number always costs the same.</summary>
    public static CharacterPanelModel GetFakeCharacterPanel(int index, Sprite? icon) => new()
    {
        Locked = true,
        UnlockCost = 10 * new Random(index).Next(1, 3),
        Icon = icon,
        Role = CharacterRole.Healer,
    };
}
