using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Fight;

/// <summary>
/// Knows which words of foes the player has learned, each for itself. Once they were told so, only the foe says such a word, until its blow comes
/// down although a ready card would have answered it. Whatever has a lesson of its own is not spoken of before that. It also counts combos, which
/// have a lesson for those who make none.
/// </summary>
public sealed class PracticeService : IDisposable
{
    /// <summary>
    /// Right answers after which the player needs no help with a word, those for which it comes back, and those that nobody gives by chance.
    /// </summary>
    private const int Enough = 5, Again = 2, Some = 2;

    /// <summary>The lessons that leave the choice to the player, and tell what late stops are good for.</summary>
    private const string OwnChoice = "first-run", LateStop = "late-stop";

    private readonly ValueTrackerService _counters;
    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly SettingsService _settingsService;
    private readonly FtueService _lessons;
    private readonly CompositeDisposable _subscriptions = [];
    private readonly HashSet<BlowAnswer> _missed = [];
    private bool _isTold;

    public PracticeService(ValueTrackerService counters, CombatService combatService, IPartyService partyService, SettingsService settingsService,
        FtueService lessons)
    {
        (_counters, _combatService, _partyService, _settingsService, _lessons) = (counters, combatService, partyService, settingsService, lessons);
        _subscriptions.Add(lessons.ObserveCompletedTutorials().Subscribe(learnt => _isTold = learnt.Contains(OwnChoice)));
        _subscriptions.Add(GreatBlows.ObserveStopped(combatService).Where(blow => GreatBlows.IsPlayersMerit(blow, partyService.LocalPlayerPartyValue))
            .Subscribe(blow => Note(blow, static count => Math.Min(count + 1, Enough))));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Where(CouldBeStopped).Merge(GreatBlows.ObserveProvoked(combatService))
            .Subscribe(blow => Note(blow, static count => Math.Min(count, Enough - Again))));
        _subscriptions.Add(combatService.OnBurst.Where(burst => burst.By.Type.IsCard() && !settingsService.IsAutoPlayActive)
            .Subscribe(_ => counters.UpdateValue(TrackerKeyConstants.Burst, 1, updateSave: false)));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Subscribe(blow => _missed.Add(GreatBlows.KindOf(blow))));
    }

    /// <summary>Before that nobody would understand a skill that is about them.</summary>
    public bool KnowsLateStops => !_lessons.IsAhead(LateStop);

    public bool HasLearned(BlowAnswer word) => _isTold && _counters.GetValue(CounterOf(word)) >= Enough;

    /// <summary>Whoever has answered it before needs nobody to explain it: a late answer was only late.</summary>
    public bool HasUnderstood(BlowAnswer word) => _counters.GetValue(CounterOf(word)) >= Some;

    /// <summary>Whether a blow that asked for this has come down since the game was started.</summary>
    public bool HasMissed(BlowAnswer word) => _missed.Contains(word);

    public void Dispose() => _subscriptions.Dispose();

    private static string CounterOf(BlowAnswer word) => TrackerKeyConstants.AnswerBlow + word;

    private void Note(Ability blow, Func<int, int> change)
    {
        if (_settingsService.IsAutoPlayActive) return;
        string counter = CounterOf(GreatBlows.KindOf(blow));
        int count = _counters.GetValue(counter);
        _counters.UpdateValue(counter, change(count) - count, updateSave: false); // the run's end does
    }

    private bool CouldBeStopped(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && !GreatBlows.IsWasted(blow)
        && Array.Exists(party.Members, hero => !hero.Stats.IsIncapacitated && hero.AbilitySet.Card is { } card
            && GreatBlows.FindJustMissed(card, _combatService) == blow);
}
