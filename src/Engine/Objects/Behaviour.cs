using System.Collections;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using R3;

namespace Engine.Objects;

/// <summary>
/// Something that an object does. The engine calls, in this order: created (once, when first active), enabled, started (once,
/// before the first frame), then each frame, and in the end disabled and destroyed. Injected fields are filled before created.
/// </summary>
public abstract class Behaviour
{
    private bool _enabled = true, _needsFrames = true;
    private DisposableBag _lifetime;
    private List<Routine>? _routines;

    public SceneObject Object { get; private set; } = null!;
    public Transform Transform { get; private set; } = null!;
    public bool IsDestroyed { get; internal set; }

    /// <summary>Switches the frames of this behaviour alone.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Stage >= BehaviourStage.Created && Object.ActiveInScene) Lifecycle.SwitchBehaviour(this, value);
        }
    }

    /// <summary>Enabled, and so is the object with everything above it.</summary>
    public bool Runs => IsOn && !IsDestroyed;

    /// <summary>
    /// Switched off by a behaviour that has nothing to do for most of its life, and on again when it has.
    /// Nothing but its frame and late frame is left out. It comes back behind all others.
    /// </summary>
    protected internal bool NeedsFrames
    {
        get => _needsFrames;
        protected set
        {
            if (_needsFrames == value) return;
            _needsFrames = value;
            if (IsOn) GameLoop.Current.Behaviours.SwitchFrames(this, value);
        }
    }

    internal BehaviourStage Stage { get; set; }

    /// <summary>Between the calls of enabled and disabled.</summary>
    internal bool IsOn { get; set; }

    internal void Attach(SceneObject owner) => (Object, Transform) = (owner, owner.Transform);

    /// <summary>Called once, when the object is first active. Others of its tree may not be created yet.</summary>
    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }

    /// <summary>Called once, before the first frame; whoever made the object has set it up.</summary>
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnFrame() { }

    /// <summary>Called each frame when everything has moved.</summary>
    protected internal virtual void OnLateFrame() { }

    /// <summary>Called each frame when the camera has moved too, for signs on the screen that belong to somebody in the world.</summary>
    protected internal virtual void OnPlacing() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }

    /// <summary>Ends the subscription when this behaviour is destroyed; hiding it does not end it.</summary>
    protected internal void Keep(IDisposable subscription) => _lifetime.Add(subscription);

    /// <summary>
    /// Runs the steps, one a frame, beginning inside this call. They may yield null for the next frame, a `Pause` or other steps.
    /// They end when the object is hidden or destroyed.
    /// </summary>
    protected internal Routine Run(IEnumerator steps)
    {
        var routine = new Routine(steps);
        if (!Runs)
        {
            Log.Warning($"'{Object}' is inactive: its steps do not run.", this);
            routine.Stop();
            return routine;
        }
        (_routines ??= []).Add(routine);
        routine.Step();
        GameLoop.Current.Behaviours.AddRoutines(this);
        return routine;
    }

    internal bool HasRoutines => _routines is { Count: > 0 };

    internal void StepRoutines()
    {
        int count = _routines!.Count;
        for (int i = 0; i < count && i < _routines.Count; i++) _routines[i].Step();
        _routines.RemoveAll(static routine => routine.Ended);
    }

    internal void StopRoutines()
    {
        if (_routines == null) return;
        foreach (var routine in _routines.ToArray()) routine.Stop();
    }

    internal void EndLifetime() => _lifetime.Dispose();

    /// <summary>The container that serves this behaviour's scene.</summary>
    protected Container Container => Object.Scene?.Container ?? throw new InvalidOperationException($"'{Object}' is in no scene.");
}
