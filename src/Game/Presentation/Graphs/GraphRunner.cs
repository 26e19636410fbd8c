using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Presentation.Cameras;

namespace Talvik.Presentation.Graphs;

/// <summary>Plays an authored flow of nodes, such as a small cutscene.</summary>
public sealed class GraphRunner : Behaviour
{
    /// <summary>The first node. Each names the next one as its exit.</summary>
    [Authored(Required = true)] private FlowNode _start = null!;

    /// <summary>Plays when the scene begins, instead of waiting for a call.</summary>
    [Authored] private bool _playOnStart;

    public void Play() => Flow().Detach();

    /// <summary>The services of the scene that the graph is in, which fall back to the project's.</summary>
    public Container GetContainer() => Container;

    /// <summary>The scene's cameras, if it can switch between several.</summary>
    public CameraSwitcher? FindCameras() => Object.Scene?.Find<CameraSwitcher>();

    protected override void OnStarted()
    {
        if (_playOnStart) Play();
    }

    private async Task Flow()
    {
        for (var node = _start; node != null && !IsDestroyed; node = node.Exit) await node.Enter(this);
    }
}

/// <summary>One step of a graph.</summary>
public abstract class FlowNode
{
    /// <summary>The node that follows when this one is done.</summary>
    public FlowNode? Exit;

    /// <summary>A task that is cancelled ends the flow.</summary>
    public abstract Task Enter(GraphRunner graph);
}
