namespace Talvik.GameContexts;

/// <summary>The kind of place in which the player is.</summary>
public interface IGameContext
{
    GameContextData? ContextData { get; }

    void ProcessMessage(GameContextMessage message);
}
