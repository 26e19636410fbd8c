using Engine.Loop;
using Talvik.Common.Tween;
using Talvik.Presentation.Cameras;
using Talvik.UI;

namespace Talvik.Presentation.Graphs;

/// <summary>Fades the screen to black or back, and waits for it.</summary>
public sealed class FadeToBlack : FlowNode
{
    /// <summary>To black; when off, back to the picture.</summary>
    public bool On = true;
    public bool Instant;

    public override Task Enter(GraphRunner graph) => graph.GetContainer().Resolve<UIService>().FadeToBlack(On, Instant);
}

/// <summary>Shows or hides the whole HUD.</summary>
public sealed class SetHudVisibility : FlowNode
{
    public bool Visible = true;

    public override Task Enter(GraphRunner graph)
    {
        graph.GetContainer().Resolve<UIService>().SetHudVisibility(Visible ? HudElement.All : HudElement.None);
        return Task.CompletedTask;
    }
}

/// <summary>Plays a sequence of tweens and waits for its end.</summary>
public sealed class WaitForPlayable : FlowNode
{
    /// <summary>The animator that plays the sequence.</summary>
    public TweenAnimator? Director;

    /// <summary>The name of the animator's state that holds the sequence.</summary>
    public string? Playable;

    public override async Task Enter(GraphRunner graph)
    {
        if (Director?.States is not { } states || Playable == null) return;
        states.Play(Playable);
        while (!graph.IsDestroyed && states.Current.Name == Playable && states.NormalisedTime < 1) await Wait.NextFrame();
    }
}

/// <summary>Switches to another camera of the scene.</summary>
public sealed class ActivateCamera : FlowNode
{
    /// <summary>The camera, as a fixed choice.</summary>
    public CameraID? CameraID;

    /// <summary>A node that gives the camera instead.</summary>
    public GetCurrentCamera? CameraIDFrom;

    public override Task Enter(GraphRunner graph)
    {
        if ((CameraIDFrom?.CameraID(graph) ?? CameraID) is { } id) graph.FindCameras()?.SetActiveCameraByID(id);
        return Task.CompletedTask;
    }
}

/// <summary>Gives the camera that is active when it is read.</summary>
public sealed class GetCurrentCamera
{
    public CameraID? CameraID(GraphRunner graph) => graph.FindCameras()?.ActiveCamera?.CameraID;
}
