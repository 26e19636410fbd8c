namespace Talvik.Roster;

/// <summary>Which heroes are listed.</summary>
public sealed class CharacterFilterModel
{
    public CharacterFilter Filter;
    public Action<CharacterFilter>? OnFilterChanged;
}
