using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Common.Streams;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Points at the card of a hero whose ability has been ready for a while. The tap casts it as soon as that is possible. Under auto-play
/// there is nothing to be reminded of.
/// </summary>
public sealed class TapAbilityCardTask : HelperTask
{
    /// <summary>Seconds of game time for which a ready ability must go unused.</summary>
    [Authored(Min = 0)] private float _delay = 3;

    /// <summary>Goes on helping after the first cast.</summary>
    [Authored] private bool _repeatable = true;

    private protected override void Help(CompositeDisposable group) => HeroCards
        .ObserveFighting(Container.Resolve<IPartyService>(), Container.Resolve<EncounterService>(), static hero => hero.AbilitySet.UsualCard != null)
        .CombineLatest(Container.Resolve<SettingsService>().ObserveAutoPlayActive(), static (heroes, isAuto) => isAuto ? [] : heroes)
        .Watch(group, (heroes, fight) =>
        {
            Withdraw();
            var ready = heroes.Select(ObservePhase).CombineLatestList()
                .Select(static phases => phases.Contains(AbilityPhase.Casting) ? -1 : Array.IndexOf(phases, AbilityPhase.Idle));
            if (!_repeatable) // whoever casts unasked has not forgotten how
                fight.Add(heroes.Select(ObservePhase).Merge().Where(static phase => phase == AbilityPhase.Casting)
                    .Subscribe(_ => ClearDisposables()));
            var trying = new SerialDisposable();
            fight.Add(trying);
            fight.Add(ready.DistinctUntilChanged().Debounce(TimeSpan.FromSeconds(_delay)).Where(static index => index >= 0)
                .Subscribe(index => HighlightAndCastAbility(heroes[index], trying)));
        });

    private static Observable<AbilityPhase> ObservePhase(Character hero) => hero.AbilitySet.UsualCard!.ObservePhase();

    private void HighlightAndCastAbility(Character hero, SerialDisposable trying)
    {
        if (HeroCards.Find(hero) is not { } card) return;
        // A cast by key is as good as one by the card, and must not leave the finger on a card that is cooling down.
        var castOtherwise = ObservePhase(hero).Where(static phase => phase != AbilityPhase.Idle).AsUnitObservable();
        trying.Disposable = castOtherwise.Take(1).Subscribe(_ => Finish());
        Point(finger => finger.ShowFingerPointer(card, () =>
        {
            Withdraw(); // the fight goes on: whoever is dizzy can cast only then
            trying.Disposable = Observable.EveryUpdate().Where(_ => hero.TriggerAbility(hero.AbilitySet.UsualCard!)).Merge(castOtherwise).Take(1)
                .Subscribe(_ => Finish());
        }));
    }

    private void Finish()
    {
        Withdraw();
        if (!_repeatable) ClearDisposables();
    }
}
