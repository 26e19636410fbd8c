/*
 * Holds the two flags of ThemeState by theme id, in mutable form.
 */
namespace Talvik.Generation;

public sealed class ThemeSaveData
{
    public List<ThemeStateSaveData>? ThemeStates;
}

public sealed class ThemeStateSaveData
{
    public string? Id;
    public bool Seen;
    public bool Explored;
}
