/*
 * Registers the scene's cameras by ID, narrows them to the list that the current context allows,
 * and keeps one of them active. Enabling fills the dictionary first, because applying a setup
 * looks its IDs up there, and then shows the first camera of the default setup. Context data
 * applies another setup later, and a key steps through the list. Both ways end in
 * SetActiveCameraByID, which hands the follow target on. Disabling drops the subscriptions and key
 * actions.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Objects;
using R3;
using Talvik.Chests;
using Talvik.GameContexts;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Presentation.Cameras;

/// <summary>Owns the cameras of a scene and shows one of them at a time.</summary>
public sealed class CameraSwitcher : CameraBase
{
    [Authored] private CameraBase[] _allCameras = [];

    /// <summary>The camera that is active.</summary>
    [Authored] private CameraID? _activeCameraID;

    /// <summary>Keys that switch to the next camera.</summary>
    [Authored(Names = NameKind.Control)] private string[] _nextCameraAction = [];
    [Authored(Names = NameKind.Control)] private string[] _recenterCameraAction = [];

    /// <summary>The cameras that are used when the scene's context names none.</summary>
    [Authored] private CameraSetup _defaultSetup;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly GameContextService _gameContextService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly RewardService _rewardService = null!;
    [Inject] private readonly ChestService _chestService = null!;

    private readonly Dictionary<CameraID, CameraBase> _allCamerasDictionary = [];
    private readonly List<CameraBase> _availableCameras = [];
    private readonly CompositeDisposable _disposables = [];
    private Transform? _currentTarget;

    public CameraBase[] Cameras => [.. _availableCameras];
    /// <summary>
    /// The ID is looked up on each call, so this is null when no ID is set or no camera is
    /// registered under it.
    /// </summary>
    public CameraBase? ActiveCamera => _activeCameraID == null ? null : GetCameraByID(_activeCameraID);

    public CameraBase? GetCameraByID(CameraID id) => _allCamerasDictionary.GetValueOrDefault(id);

    /// <summary>The new camera takes over the follow target of the old one.</summary>
    public void SetActiveCameraByID(CameraID id)
    {
        // The switcher is a camera too, and its own ID is refused here. An unknown ID leaves the
        // present camera on.
        if (_availableCameras.Count == 0 || id == CameraID || GetCameraByID(id) is not { } next) return;
        if (ActiveCamera is { } former)
        {
            former.Object.Active = false;
            _currentTarget = former.Object.Get<VirtualCamera>()?.Follow;
        }
        _activeCameraID = id;
        next.Object.Active = true;
        next.SetFollowTarget(_currentTarget);
        // Comes last, so that listeners already find the new camera active and with its target.
        _cameraService.OnActiveCameraChanged(next);
    }

    public void NextCamera()
    {
        if (_availableCameras.Count == 0) return;
        // An active camera outside the list counts as -1, so the step leads to index 0. With three
        // cameras, index 2 wraps to (2 + 1) % 3 = 0.
        int active = ActiveCamera is { } camera ? _availableCameras.IndexOf(camera) : -1;
        Show(_availableCameras[(active + 1) % _availableCameras.Count]);
    }

    public void RecenterCamera() => ActiveCamera?.Object.Get<CameraSwitcherMode>()?.Recenter();

    public override void SetFollowTarget(Transform? target)
    {
        ActiveCamera?.SetFollowTarget(target);
        // Kept even when no camera is active, so that the next one shown can receive it.
        _currentTarget = target;
    }

    public override void SetMode(CameraMode mode)
    {
        // Inactive cameras get the mode too, so that a later switch shows them in the right one.
        foreach (var camera in _availableCameras) camera.SetMode(mode);
    }

    public override void RotateCamera(Vector2 input, bool isPanning) => ActiveCamera?.RotateCamera(input, isPanning);

    public override Transform GetTransform() => ActiveCamera?.GetTransform() ?? Transform;

    protected override void OnEnabled()
    {
        foreach (var camera in _allCameras)
        {
            // With a duplicate ID the first camera stays registered. TryAdd also lets this run
            // again on a second enabling, when the IDs are already there.
            if (camera.CameraID is { } id) _allCamerasDictionary.TryAdd(id, camera);
            camera.Object.Active = false;
        }
        UseSetup(_defaultSetup.Cameras);
        Listen("NextCamera", _nextCameraAction, NextCamera);
        Listen("RecenterCamera", _recenterCameraAction, RecenterCamera);
    }

    protected override void OnStarted()
    {
        _disposables.Add(_gameContextService.ObserveCurrentData.Subscribe(data =>
        {
            // Without context data the present setup stays.
            if (data != null) UseSetup(data.CameraSetup.Cameras);
        }));
        // Emits only once all four sources have given a value. One that isn't null is enough to
        // turn the main camera off.
        _disposables.Add(Observable.CombineLatest(
            _characterService.ObserveUpgradeScreenCharacterConfig(), _rewardService.ObserveCharacterUnlockModel(),
            _chestService.ObserveDungeonResultAnimationModel(), _rewardService.ObserveChestAnimationModel(),
            static (upgraded, unlocked, result, chest) => upgraded != null || unlocked != null || result != null || chest != null)
        .Subscribe(isStaged =>
            {
                if (_cameraService.MainCamera is { } camera) camera.Enabled = !isStaged; // those screens stage a scene of their own
            }));
    }

    protected override void OnDisabled() => _disposables.Clear();

    private void UseSetup(CameraID[]? ids)
    {
        _availableCameras.Clear();
        // Null and empty both mean the default setup. IDs without a registered camera are skipped,
        // and the order of the rest is the order of NextCamera.
        foreach (var id in ids is { Length: > 0 } ? ids : _defaultSetup.Cameras ?? [])
            if (GetCameraByID(id) is { } camera) _availableCameras.Add(camera);
        if (_availableCameras.Count > 0) Show(_availableCameras[0]);
    }

    private void Show(CameraBase camera)
    {
        if (camera.CameraID is { } id) SetActiveCameraByID(id);
    }

    private void Listen(string name, string[] keys, Action pressed)
    {
        var action = new InputAction(name, keys) { Enabled = true };
        // The action and its subscription are both kept for disposal, since each enabling creates
        // new ones.
        _disposables.Add(action);
        _disposables.Add(action.Started.Subscribe(_ => pressed()));
    }
}
