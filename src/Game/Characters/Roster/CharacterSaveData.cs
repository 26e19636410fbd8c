namespace Talvik.Roster;

public sealed class CharacterSaveData
{
    /// <summary>One for each character that the roster knows.</summary>
    public List<CharacterStateSaveData>? CharacterStates;
    public CharacterSortSaveData? CharacterSorting;
}

public sealed class CharacterStateSaveData
{
    public string? ConfigId;
    public bool Unlocked;
    public int Level;
    public int Rank;
    public int Tokens;

    /// <summary>False if the hero is to appear with full health.</summary>
    public bool HasHealthValue;
    public float Health;
}

public sealed class CharacterSortSaveData
{
    public CharacterSortOption SortOption;
    public bool ReverseSort;
}
