namespace Talvik.Dungeon;

// STAND-IN: what happens to a run
public enum DungeonProgress { Start, Revive, Failed, Cleared }
