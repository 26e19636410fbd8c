using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Fight;

/// <summary>
/// Knows whether the player has learned who stops red rings. Once they were told so, cards no longer say it, until a ring comes down although such a
/// card was ready. All other blows are too seldom for that: whoever answers one always says so.
/// </summary>
public sealed class PracticeService : IDisposable
{
    /// <summary>Rings stopped after which the player needs no help, and those for which it comes back.</summary>
    private const int Enough = 8, Again = 2;

    /// <summary>The lesson that tells why the cards fall silent.</summary>
    private const string Lesson = "quiet-cards";

    private readonly ValueTrackerService _counters;
    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly SettingsService _settingsService;
    private readonly CompositeDisposable _subscriptions = [];
    private bool _isTold;

    public PracticeService(ValueTrackerService counters, CombatService combatService, IPartyService partyService, SettingsService settingsService,
        FtueService lessons)
    {
        (_counters, _combatService, _partyService, _settingsService) = (counters, combatService, partyService, settingsService);
        _subscriptions.Add(lessons.ObserveCompletedTutorials().Subscribe(learnt => _isTold = learnt.Contains(Lesson)));
        _subscriptions.Add(GreatBlows.ObserveStopped(combatService).Where(blow => GreatBlows.IsPlayersMerit(blow, partyService.LocalPlayerPartyValue))
            .Subscribe(blow => Note(blow, static count => Math.Min(count + 1, Enough))));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Where(CouldBeStopped).Subscribe(blow => Note(blow, static count => Math.Min(count, Enough - Again))));
    }

    public bool KnowsRings => _isTold && _counters.GetValue(TrackerKeyConstants.AnswerBlowStop) >= Enough;

    public void Dispose() => _subscriptions.Dispose();

    private void Note(Ability blow, Func<int, int> change)
    {
        if (_settingsService.IsAutoPlayActive || GreatBlows.AnswerTo(blow) != BlowAnswer.Stop || GreatBlows.KindOf(blow) != BlowAnswer.Stop) return;
        int count = _counters.GetValue(TrackerKeyConstants.AnswerBlowStop);
        _counters.UpdateValue(TrackerKeyConstants.AnswerBlowStop, change(count) - count, updateSave: false); // the run's end does
    }

    private bool CouldBeStopped(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && !GreatBlows.IsWasted(blow, party.Members)
        && Array.Exists(party.Members, hero => !hero.Stats.IsIncapacitated && hero.AbilitySet.Card is { } card
            && GreatBlows.FindJustMissed(card, _combatService) == blow);
}
