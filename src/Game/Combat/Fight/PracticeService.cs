using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Fight;

/// <summary>
/// Knows which words of foes the player has understood, each for itself. Whatever has a lesson of its own is not spoken of before that. It also
/// counts combos, which have a lesson for those who make none.
/// </summary>
public sealed class PracticeService : IDisposable
{
    /// <summary>Right answers that nobody gives by chance.</summary>
    private const int Some = 2;

    /// <summary>The lesson that tells what late stops are good for.</summary>
    private const string LateStop = "late-stop";

    private readonly ValueTrackerService _counters;
    private readonly SettingsService _settingsService;
    private readonly FtueService _lessons;
    private readonly CompositeDisposable _subscriptions = [];
    private readonly HashSet<BlowAnswer> _missed = [];

    public PracticeService(ValueTrackerService counters, CombatService combatService, IPartyService partyService, SettingsService settingsService,
        FtueService lessons)
    {
        (_counters, _settingsService, _lessons) = (counters, settingsService, lessons);
        _subscriptions.Add(GreatBlows.ObserveStopped(combatService).Where(blow => GreatBlows.IsPlayersMerit(blow, partyService.LocalPlayerPartyValue))
            .Subscribe(Note));
        _subscriptions.Add(combatService.OnBurst.Where(card => card.Type.IsCard() && !settingsService.IsAutoPlayActive)
            .Subscribe(_ => counters.UpdateValue(TrackerKeyConstants.Burst, 1, updateSave: false)));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Subscribe(blow => _missed.Add(GreatBlows.KindOf(blow))));
    }

    /// <summary>Before that nobody would understand a skill that is about them.</summary>
    public bool KnowsLateStops => !_lessons.IsAhead(LateStop);

    /// <summary>Nobody explains to players what they have just done right.</summary>
    public bool HasAnswered(BlowAnswer word) => _counters.GetValue(CounterOf(word)) > 0;

    /// <summary>Whoever has done that again has not only followed a lesson: a late answer was only late.</summary>
    public bool HasUnderstood(BlowAnswer word) => _counters.GetValue(CounterOf(word)) >= Some;

    /// <summary>Whether a blow that asked for this has come down since the game was started.</summary>
    public bool HasMissed(BlowAnswer word) => _missed.Contains(word);

    /// <summary>Whether the player stops blows, and hardly ever late, which pays better.</summary>
    public bool StopsTooEarly => HasUnderstood(BlowAnswer.Stop) && _counters.GetValue(TrackerKeyConstants.StopLate) < Some;

    public void Dispose() => _subscriptions.Dispose();

    private static string CounterOf(BlowAnswer word) => TrackerKeyConstants.AnswerBlow + word;

    private void Note(Ability blow)
    {
        if (_settingsService.IsAutoPlayActive) return;
        Count(CounterOf(GreatBlows.KindOf(blow)));
        if (GreatBlows.WasStoppedLate(blow)) Count(TrackerKeyConstants.StopLate);
    }

    private void Count(string counter)
    {
        if (_counters.GetValue(counter) < Some) _counters.UpdateValue(counter, 1, updateSave: false); // the run's end does
    }
}
