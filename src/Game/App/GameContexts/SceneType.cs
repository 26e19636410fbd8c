namespace Talvik.GameContexts;

/// <summary>What the player does in a place.</summary>
public enum SceneType
{
    Combat = 0,
    WorldSelection = 1,
    LevelSelection = 2,
    HUB = 3,
}
