using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Collections;

namespace Talvik.Barks;

/// <summary>Knows who could speak, which lines there are in this run, and which of them are due: the active ones.</summary>
public sealed class BarkService : IDisposable
{
    /// <summary>Seconds from the moment in which a line is due until it stands there, if nothing keeps it.</summary>
    private const float TakesBreath = 0.8f;

    private readonly Dictionary<SpeakerDefinition, SpeakerState> _speakers = [];
    private readonly Event<Unit> _speakersChanged = new();
    private readonly Event<SpeakerDefinition> _speakerStateChanged = new();
    private readonly HashSet<BarkDefinition> _barks = [], _activeBarks = [];
    private readonly Event<BarkDefinition?> _lastActiveBark = new();
    private readonly Event<BarkDefinition> _lastBarkedBark = new();
    private readonly CompositeDisposable _disposables = [];

    public IReadOnlySet<BarkDefinition> ActiveBarks => _activeBarks;

    /// <summary>Each bark that becomes active, and none when the active ones are cleared.</summary>
    public Observable<BarkDefinition?> ObserveActiveBark() => _lastActiveBark;

    /// <summary>Each bark that was shown.</summary>
    public Observable<BarkDefinition> ObserveBarkedBark() => _lastBarkedBark;

    /// <summary>The same dictionary, now and whenever somebody comes, goes, falls or gets up.</summary>
    public Observable<IReadOnlyDictionary<SpeakerDefinition, SpeakerState>> ObserveSpeakers() =>
        _speakersChanged.Merge(_speakerStateChanged.AsUnitObservable()).Prepend(Unit.Default)
            .Select(IReadOnlyDictionary<SpeakerDefinition, SpeakerState> (_) => _speakers);

    public Observable<bool> ObserveHasAnySpeakers() =>
        _speakersChanged.Prepend(Unit.Default).Select(_ => _speakers.Count > 0).DistinctUntilChanged();

    public void RegisterSpeaker(SpeakerDefinition speaker)
    {
        _speakers[speaker] = SpeakerState.Default;
        _speakersChanged.Publish(Unit.Default);
    }

    public void UnregisterSpeaker(SpeakerDefinition speaker)
    {
        if (_speakers.Remove(speaker)) _speakersChanged.Publish(Unit.Default);
    }

    /// <summary>Forgets all speakers without publishing the change.</summary>
    public void ClearSpeakers() => _speakers.Clear();

    public void MarkSpeakerAsAlive(SpeakerDefinition speaker) => Mark(speaker, alive: true);

    public void MarkSpeakerAsDead(SpeakerDefinition speaker) => Mark(speaker, alive: false);

    /// <summary>Follows the triggers of the barks that are not registered yet.</summary>
    public void RegisterBarkBank(IEnumerable<BarkDefinition?> bank)
    {
        foreach (var bark in bank)
        {
            if (bark == null) Log.Warning("Null bark added to BarkService");
            else if (_barks.Add(bark)) _disposables.Add(bark.ObserveTriggers().Subscribe(_ => Activate(bark)));
        }
    }

    /// <summary>Forgets all barks and stops following their triggers, without publishing the change.</summary>
    public void ClearBarks()
    {
        _disposables.Clear();
        _barks.Clear();
        _activeBarks.Clear();
    }

    public void ClearActiveBarks()
    {
        _lastActiveBark.Publish(null);
        _activeBarks.Clear();
    }

    /// <summary>Until then a foe says what it is about to do, in real seconds, and the player reads it. It waits with that.</summary>
    public double WarnsUntil { get; private set; } = double.NegativeInfinity;

    /// <param name="reading">Seconds that it takes to read it.</param>
    public void BarkUsed(BarkDefinition bark, float reading = 0)
    {
        if (bark.IsWarning) WarnsUntil = GameTime.RealSeconds + reading;
        _lastBarkedBark.Publish(bark);
    }

    public bool HasSpeakerForBark(BarkDefinition bark)
    {
        foreach (var (speaker, state) in _speakers)
            if ((state.Alive || bark.AllowDeadSpeaker) && CountMatches(speaker, bark) > 0) return true;
        return false;
    }

    /// <summary>The living before the fallen, then whoever has most of the bark's tags; among equals anybody.</summary>
    public SpeakerDefinition? BestSpeakerForBark(BarkDefinition? bark)
    {
        if (bark == null) return null;
        var best = _speakers
            .GroupBy(speaker => (speaker.Value.Alive, Matches: CountMatches(speaker.Key, bark)), static speaker => speaker.Key)
            .Where(static rank => rank.Key.Matches > 0).MaxBy(static rank => rank.Key)?.ToArray();
        return best?[GameRandom.Below(best.Length)];
    }

    /// <summary>Draws by weight among the active barks of the highest tier that somebody can say.</summary>
    /// <param name="may">Left out, all of them may be said.</param>
    /// <returns>None if there is no such bark, or if the draw fell on a silence.</returns>
    public BarkDefinition? ChooseActiveBark(Func<BarkDefinition, bool>? may = null)
    {
        var picker = new WeightedRandom<BarkDefinition>();
        int tier = 0;
        foreach (var bark in _activeBarks)
        {
            if (bark.IsEmptyBark || bark.BarkTier < tier || !HasSpeakerForBark(bark) || may?.Invoke(bark) == false) continue;
            if (bark.BarkTier > tier) picker.Clear();
            tier = bark.BarkTier;
            picker.AddValue(bark, bark.BarkWeight);
        }
        if (picker.TotalWeight <= 0) return null;
        foreach (var bark in _activeBarks)
            if (bark.IsEmptyBark && bark.BarkTier == tier) picker.AddValue(bark, bark.BarkWeight);
        return picker.GetRandomValue() is { IsEmptyBark: false } drawn ? drawn : null;
    }

    public void Dispose() => ClearBarks();

    /// <summary>How many of the speaker's tags the bark asks for; 0 if it excludes any of them.</summary>
    private static int CountMatches(SpeakerDefinition speaker, BarkDefinition bark)
    {
        int matches = 0;
        foreach (var tag in speaker.SpeakerTags)
        {
            if (Array.IndexOf(bark.ExcludeTags, tag) >= 0) return 0;
            if (Array.IndexOf(bark.BarkTags, tag) >= 0) matches++;
        }
        return matches;
    }

    private void Activate(BarkDefinition bark)
    {
        if (!bark.IsEmptyBark && !HasSpeakerForBark(bark))
        {
            _activeBarks.Remove(bark);
            return;
        }
        if (bark.IsWarning) WarnsUntil = Math.Max(WarnsUntil, GameTime.RealSeconds + TakesBreath);
        _activeBarks.Add(bark);
        _lastActiveBark.Publish(bark);
    }

    private void Mark(SpeakerDefinition speaker, bool alive)
    {
        if (!_speakers.TryGetValue(speaker, out var state)) return;
        state.Alive = alive;
        _speakerStateChanged.Publish(speaker);
    }

    public sealed class SpeakerState
    {
        public static SpeakerState Default => new() { Alive = true };

        public bool Alive { get; internal set; }
    }
}
