/*
 * Turns phases of the game loop into calls on behaviours that are switched on. Lifecycle enters a
 * behaviour through Add when it goes on and takes it out through Remove when it goes off; the
 * frame, late frame and placing lists accept only classes that override the method. Starting and
 * destroying are queues emptied in their phases, while the other lists are walked once per pass.
 * Behaviours are called through Lifecycle.Guard, so one that throws does not stop the rest.
 */
using Engine.Loop;

namespace Engine.Objects;

/// <summary>Calls the behaviours that take part in frames, in the order in which they were enabled, and destroys what is due.</summary>
internal sealed class BehaviourSteps
{
    private readonly CallList _starting = new(), _frames = new(), _lateFrames = new(), _placed = new(), _routines = new();
    private readonly List<SceneObject> _doomed = [];

    public BehaviourSteps(GameLoop loop)
    {
        loop.On(FramePhase.Starting, Start);
        loop.On(FramePhase.Behaviours, () => _frames.Call(static b => b.OnFrame()));
        loop.On(FramePhase.Behaviours, StepRoutines);
        loop.On(FramePhase.Late, () => _lateFrames.Call(static b => b.OnLateFrame()));
        loop.On(FramePhase.Destroying, Destroy);
        loop.On(FramePhase.Revealing, Start);
        loop.On(FramePhase.Revealing, Destroy);
        loop.On(FramePhase.Placing, () => _placed.Call(static b => b.OnPlacing()));
    }

    public void Add(Behaviour behaviour)
    {
        // One that is disabled before its start is struck from this list by Remove and keeps the
        // stage Created, so the next enabling queues it again.
        if (behaviour.Stage < BehaviourStage.Started) _starting.Add(behaviour);
        if (behaviour.NeedsFrames) SwitchFrames(behaviour, on: true);
        if (BehaviourKind.Of(behaviour.GetType()).IsPlaced) _placed.Add(behaviour);
    }

    public void Remove(Behaviour behaviour)
    {
        _starting.Remove(behaviour);
        _routines.Remove(behaviour);
        _placed.Remove(behaviour);
        // With NeedsFrames false it is in neither frame list: its setter took it out, or Add never
        // put it in.
        if (behaviour.NeedsFrames) SwitchFrames(behaviour, on: false);
    }

    public void SwitchFrames(Behaviour behaviour, bool on)
    {
        var kind = BehaviourKind.Of(behaviour.GetType());
        if (kind.HasFrame) _frames.Switch(behaviour, on);
        if (kind.HasLateFrame) _lateFrames.Switch(behaviour, on);
    }

    public void AddRoutines(Behaviour behaviour)
    {
        if (!_routines.Contains(behaviour)) _routines.Add(behaviour);
    }

    public void DestroyLater(SceneObject target)
    {
        if (_doomed.PlaceOf(target) < 0) _doomed.Add(target);
    }

    /// <summary>Also those that come while others start, so that a whole screen is ready before its first picture.</summary>
    private void Start()
    {
        while (_starting.TakeFirst() is { } behaviour)
        {
            // Set before the call, so that a behaviour which switches itself off and on inside
            // OnStarted is not queued a second time.
            behaviour.Stage = BehaviourStage.Started;
            Lifecycle.Guard(behaviour, static b => b.OnStarted());
        }
    }

    private void StepRoutines()
    {
        _routines.Call(static b => b.StepRoutines());
        _routines.Keep(static b => b.HasRoutines);
    }

    private void Destroy()
    {
        // Count is read anew each round, so what an OnDestroyed dooms meanwhile is destroyed in
        // the same pass.
        for (int i = 0; i < _doomed.Count; i++) Lifecycle.DestroyNow(_doomed[i]);
        _doomed.Clear();
    }

    /// <summary>A list that may change while it is walked: who leaves is not called any more, who joins has the next frame.</summary>
    private sealed class CallList
    {
        private readonly List<Behaviour?> _all = [];
        private bool _calling, _hasGaps;

        public void Add(Behaviour behaviour) => _all.Add(behaviour);

        public void Switch(Behaviour behaviour, bool on)
        {
            if (on) Add(behaviour);
            else Remove(behaviour);
        }

        public bool Contains(Behaviour behaviour) => _all.PlaceOf(behaviour) >= 0;

        public void Remove(Behaviour behaviour)
        {
            int place = _all.PlaceOf(behaviour);
            if (place < 0) return;
            if (!_calling)
            {
                _all.RemoveAt(place);
                return;
            }
            // Taking the entry out would shift later ones under the running index and skip one; a
            // gap keeps their places until Call ends.
            _all[place] = null;
            _hasGaps = true;
        }

        public Behaviour? TakeFirst()
        {
            if (_all.Count == 0) return null;
            var first = _all[0];
            _all.RemoveAt(0);
            return first;
        }

        public void Call(Action<Behaviour> call)
        {
            // Fixed beforehand: with 3 entries, one that joins during the second call lands at
            // index 3 and waits for the next Call.
            int count = _all.Count;
            _calling = true;
            for (int i = 0; i < count; i++)
                if (_all[i] is { } behaviour) Lifecycle.Guard(behaviour, call);
            _calling = false;
            if (_hasGaps) _all.RemoveAll(static behaviour => behaviour == null);
            _hasGaps = false;
        }

        public void Keep(Predicate<Behaviour> wanted)
        {
            // Must follow Call, which has closed the gaps. It goes backwards so that RemoveAt does
            // not shift entries still to be tested.
            for (int i = _all.Count - 1; i >= 0; i--)
                if (!wanted(_all[i]!)) _all.RemoveAt(i);
        }
    }
}
