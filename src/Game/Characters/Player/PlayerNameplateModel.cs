using Talvik.UI;

namespace Talvik.Player;

/// <summary>Who the player is, and how far they have come.</summary>
public sealed class PlayerNameplateModel
{
    public required string Name;

    /// <summary>Counts from 0.</summary>
    public int Level;

    /// <summary>Experience within the level, and what the next one takes.</summary>
    public int Xp;
    public int NextLevelXp;
    public bool IsMaxLevel;

    /// <summary>Levels whose rewards wait.</summary>
    public required CtaModel Cta;
    public Action? OnClicked;
}
