/*
 * Holds the chosen order and direction.
 */
namespace Talvik.Roster;

/// <summary>In which order heroes are listed.</summary>
public sealed class CharacterSortModel
{
    public CharacterSortOption SortOption;
    public bool ReverseSort;
    public Action<CharacterSortOption>? OnSortOptionChanged;
    public Action<bool>? OnReverseSortChanged;

    /// <summary>
    /// Wraps round: from Name, (3 + 1) % 4 gives 0, PowerLevel. Values must run from 0 without
    /// gaps.
    /// </summary>
    public CharacterSortOption GetNextSortOption() =>
        (CharacterSortOption)(((int)SortOption + 1) % Enum.GetValues<CharacterSortOption>().Length);
}
