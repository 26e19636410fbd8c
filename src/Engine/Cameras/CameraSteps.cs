using Engine.Loop;
using Engine.Ui;

namespace Engine.Cameras;

/// <summary>Leads the main camera when everything of a frame has moved.</summary>
public sealed class CameraSteps : IDisposable
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly List<VirtualCamera> _virtualCameras = [];
    private readonly List<MainCamera> _cameras = [];
    private VirtualCamera? _leader;
    private CameraPose _shown, _before;
    private float _blended = 1;

    public CameraSteps() => _loop.On(FramePhase.Revealing, Step);

    /// <summary>The one that was enabled last, or none: then the world is not drawn.</summary>
    public MainCamera? Main => _cameras.Count > 0 ? _cameras[^1] : null;

    /// <summary>The point that the camera looks at: there things are in full view, and there the ears belong.</summary>
    public Vector3 Focus { get; private set; }

    public void Dispose() => _loop.Off(FramePhase.Revealing, Step);

    internal void Add(VirtualCamera virtualCamera) => _virtualCameras.Add(virtualCamera);
    internal void Remove(VirtualCamera virtualCamera) => _virtualCameras.Remove(virtualCamera);
    internal void Add(MainCamera camera) => _cameras.Add(camera);
    internal void Remove(MainCamera camera) => _cameras.Remove(camera);

    private void Step()
    {
        if (Main is not { } camera) return;
        var view = camera.View;
        view.Viewport = GameScreen.Area;
        if (ChooseLeader() is not { } leader)
        {
            (view.Eye, view.Rotation) = (camera.Transform.Position, camera.Transform.Rotation);
            Focus = view.Eye;
            return;
        }
        _blended = leader.Blend > 0 ? MathF.Min(1, _blended + GameTime.RealDelta / leader.Blend) : 1;
        float designed = GameScreen.Design.X / GameScreen.Design.Y;
        _shown = leader.Step(designed, MathF.Min(1, CameraPose.HeightShown(view.Aspect, designed))).FittedTo(view.Aspect, designed);
        if (_blended < 1) _shown = CameraPose.Mix(_before, _shown, _blended * _blended * (3 - 2 * _blended));
        (view.Eye, view.Rotation, view.FieldOfView, view.OrthographicHeight) = _shown;
        (camera.Transform.Position, camera.Transform.Rotation) = (view.Eye, view.Rotation);
        Focus = view.Eye + view.Forward * leader.Distance;
    }

    /// <summary>Among equals the last one that was enabled.</summary>
    private VirtualCamera? ChooseLeader()
    {
        VirtualCamera? best = null;
        foreach (var virtualCamera in _virtualCameras)
            if (best == null || virtualCamera.Priority >= best.Priority) best = virtualCamera;
        if (best == _leader) return best;
        _blended = _leader is { IsDestroyed: false, StandsApart: false } ? 0 : 1; // from one place to another there is no way between
        _before = _shown;
        return _leader = best;
    }
}
