using Engine.Streams;
using R3;

namespace Talvik.GameContexts;

/// <summary>
/// The stack of game contexts. Several are present while scenes change; the one added last is current.
/// </summary>
public sealed class GameContextService
{
    private readonly List<IGameContext> _contextStack = [];
    private readonly CurrentValue<IGameContext?> _contextObservable = new(null);
    private readonly CurrentValue<GameContextData?> _dataObservable = new(null);

    public Observable<IGameContext?> ObserveCurrentContext => _contextObservable;

    /// <summary>Told on changes only.</summary>
    public Observable<GameContextData?> ObserveCurrentData => _dataObservable;

    /// <summary>Whether the player is in the college.</summary>
    public Observable<bool> ObserveIsInHub => _dataObservable.Select(static place => place?.SceneType == SceneType.HUB);

    public IGameContext? CurrentContext => _contextStack.Count > 0 ? _contextStack[^1] : null;

    public void AddContext(IGameContext context)
    {
        _contextStack.Add(context);
        Publish();
    }

    public void RemoveContext(IGameContext context)
    {
        _contextStack.Remove(context);
        Publish();
    }

    /// <summary>The data of the latest context that has any.</summary>
    public GameContextData? GetLatestData() => _contextStack.FindLast(context => context.ContextData != null)?.ContextData;

    public void SendMessageToCurrentContext(GameContextMessage message) => CurrentContext?.ProcessMessage(message);

    /// <summary>Sends the message to every present context, the latest first.</summary>
    public void SendMessageToAllContexts(GameContextMessage message)
    {
        foreach (var context in _contextStack.AsEnumerable().Reverse().ToArray()) context.ProcessMessage(message);
    }

    private void Publish()
    {
        _contextObservable.Value = CurrentContext;
        var data = GetLatestData();
        if (data != _dataObservable.Value) _dataObservable.Value = data;
    }
}
