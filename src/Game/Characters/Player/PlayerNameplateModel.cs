using Talvik.UI;

namespace Talvik.Player;

/// <summary>The player's name, level and experience.</summary>
public sealed class PlayerNameplateModel
{
    public required string Name;

    /// <summary>The player's level, counted from 0.</summary>
    public int Level;

    /// <summary>Experience within the level, and what the next one takes.</summary>
    public int Xp;
    public int NextLevelXp;
    public bool IsMaxLevel;

    /// <summary>Badge for levels whose rewards are not claimed yet.</summary>
    public required CtaModel Cta;
    public Action? OnClicked;
}
