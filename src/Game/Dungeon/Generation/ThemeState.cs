namespace Talvik.Generation;

/// <param name="Seen">The player has seen the theme's card unlocked.</param>
/// <param name="Explored">A party has entered one of the theme's rooms.</param>
public readonly record struct ThemeState(bool Seen, bool Explored)
{
    public static ThemeState Default => default;
}
