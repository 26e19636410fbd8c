using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Parties;
using Talvik.Settings;

namespace Talvik.Fight;

/// <summary>
/// Knows which great blows the player has learned to answer. Cards no longer say who does it then, until such a blow comes down although a card was
/// ready. Whatever heals always says so: somebody is about to fall.
/// </summary>
public sealed class PracticeService : IDisposable
{
    /// <summary>Right answers after which the player needs no help, and those for which it comes back.</summary>
    private const int Enough = 8, Again = 2;

    private readonly ValueTrackerService _counters;
    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly SettingsService _settingsService;
    private readonly CompositeDisposable _subscriptions = [];

    public PracticeService(ValueTrackerService counters, CombatService combatService, IPartyService partyService, SettingsService settingsService)
    {
        (_counters, _combatService, _partyService, _settingsService) = (counters, combatService, partyService, settingsService);
        _subscriptions.Add(GreatBlows.ObserveStopped(combatService).Where(IsPlayersMerit).Subscribe(blow => Note(blow, static count => Math.Min(count + 1, Enough))));
        _subscriptions.Add(GreatBlows.ObserveLanded(combatService).Where(CouldBeAnswered).Merge(GreatBlows.ObserveProvoked(combatService))
            .Subscribe(blow => Note(blow, static count => Math.Min(count, Enough - Again))));
    }

    public bool HasLearned(BlowAnswer answer) => answer != BlowAnswer.Heal && _counters.GetValue(CounterOf(answer)) >= Enough;

    public void Dispose() => _subscriptions.Dispose();

    private static string CounterOf(BlowAnswer answer) => $"{TrackerKeyConstants.AnswerBlow}{answer}";

    private void Note(Ability blow, Func<int, int> change)
    {
        if (_settingsService.IsAutoPlayActive) return;
        string counter = CounterOf(GreatBlows.KindOf(blow));
        int count = _counters.GetValue(counter);
        _counters.UpdateValue(counter, change(count) - count, updateSave: false); // the run's end does
    }

    private bool IsPlayersMerit(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsPlayersMerit(blow, party);

    private bool CouldBeAnswered(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && !GreatBlows.IsWasted(blow, party.Members)
        && Array.Exists(party.Members, hero => !hero.Stats.IsIncapacitated && hero.AbilitySet.Card is { } card
            && (GreatBlows.KindOf(blow) == BlowAnswer.Strike ? card.CanCast(target: null) && GreatBlows.Strikes(card)
                : GreatBlows.FindJustMissed(card, _combatService) == blow));
}
