/*
 * Numbers the sort orders, which GetNextSortOption steps through by value.
 */
namespace Talvik.Roster;

public enum CharacterSortOption
{
    PowerLevel = 0,
    Rarity = 1,
    Level = 2,
    Name = 3,
}
