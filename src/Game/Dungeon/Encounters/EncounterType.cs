namespace Talvik.Encounters;

/// <summary>What kind of room it is. The names are part of what the game counts for challenges.</summary>
public enum EncounterType
{
    Combat = 0,
    Treasure = 1,
    Boss = 2,
    MiniBoss = 3,
    Healing = 4,
    Narrative = 5,
}
