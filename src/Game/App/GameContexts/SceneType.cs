namespace Talvik.GameContexts;

/// <summary>The kinds of scene that the player can be in.</summary>
public enum SceneType
{
    Combat = 0,
    WorldSelection = 1,
    LevelSelection = 2,
    HUB = 3,
}
