namespace Talvik.GameContexts;

/// <summary>Says what kind of scene the player is in, and receives messages for that scene.</summary>
public interface IGameContext
{
    GameContextData? ContextData { get; }

    void ProcessMessage(GameContextMessage message);
}
