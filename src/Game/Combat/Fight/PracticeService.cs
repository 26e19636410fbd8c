using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Parties;
using Talvik.Settings;

namespace Talvik.Fight;

/// <summary>
/// Knows which words of foes the player has understood, each for itself. It also counts combos, which have a lesson for those who make none.
/// </summary>
public sealed class PracticeService : IDisposable
{
    /// <summary>Right answers that nobody gives by chance.</summary>
    private const int Some = 2;

    private readonly ValueTrackerService _counters;
    private readonly SettingsService _settingsService;
    private readonly CompositeDisposable _subscriptions = [];
    private readonly HashSet<BlowAnswer> _missed = [];

    public PracticeService(ValueTrackerService counters, CombatService combatService, IPartyService partyService, SettingsService settingsService)
    {
        (_counters, _settingsService) = (counters, settingsService);
        _subscriptions.Add(GreatBlows.ObserveStopped(combatService).Where(blow => GreatBlows.IsPlayersMerit(blow, partyService.LocalPlayerPartyValue))
            .Subscribe(Note));
        _subscriptions.Add(combatService.OnBurst.Where(card => card.Type.IsCard() && !settingsService.IsAutoPlayActive)
            .Subscribe(_ => counters.UpdateValue(TrackerKeyConstants.Burst, 1, updateSave: false)));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Subscribe(blow => _missed.Add(GreatBlows.KindOf(blow))));
    }

    /// <summary>Nobody explains to players what they have just done right.</summary>
    public bool HasAnswered(BlowAnswer word) => _counters.GetValue(CounterOf(word)) > 0;

    /// <summary>Whoever has done that again has not only followed a lesson: a late answer was only late.</summary>
    public bool HasUnderstood(BlowAnswer word) => _counters.GetValue(CounterOf(word)) >= Some;

    /// <summary>Whether a blow that asked for this has come down since the game was started.</summary>
    public bool HasMissed(BlowAnswer word) => _missed.Contains(word);

    public void Dispose() => _subscriptions.Dispose();

    private static string CounterOf(BlowAnswer word) => TrackerKeyConstants.AnswerBlow + word;

    private void Note(Ability blow)
    {
        string counter = CounterOf(GreatBlows.KindOf(blow));
        if (!_settingsService.IsAutoPlayActive && _counters.GetValue(counter) < Some)
            _counters.UpdateValue(counter, 1, updateSave: false); // the run's end does
    }
}
