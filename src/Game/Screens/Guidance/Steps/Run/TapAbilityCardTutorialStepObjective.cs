using Engine.Content;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Counters;
using Talvik.Entities;
using Talvik.Roster;

namespace Talvik.Screens.Guidance;

/// <summary>Stops the fight as soon as a hero's ability can be cast, and points at their card. It ends with the cast.</summary>
public sealed class TapAbilityCardTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    /// <summary>Whose ability is taught; anybody's if left out.</summary>
    [Authored] private CharacterConfig? _requiredCharacter;

    /// <summary>The cast aims at the first living foe of this kind; if there is none, the ability chooses.</summary>
    [Authored] private EnemyConfig? _forceEnemyTarget;

    /// <summary>Charges the ability first, and gives the party the mana for it: for a moment that does not wait.</summary>
    [Authored] private bool _chargeAbility;

    /// <summary>
    /// Seconds of the fight that pass before, so that there is something to strike. Whoever presses sooner has understood.
    /// </summary>
    [Authored(Min = 0)] private float _after;

    /// <summary>It answers a great blow, so it is over as soon as no foe winds one up.</summary>
    [Authored] private bool _isAboutBlow;

    /// <summary>
    /// It bursts what sticks to foes, so it is over as soon as there is nothing that it would burst, or the player has done so unasked.
    /// </summary>
    [Authored] private bool _isAboutBurst;

    public override void Initialize()
    {
        base.Initialize();
        if (_isAboutBlow) CompleteOn(Observable.EveryUpdate().Where(_ => !GreatBlows.IsAnyWoundUp(CombatService)));
        if (_isAboutBurst) CompleteOn(Observable.EveryUpdate()
            .Where(_ => PartyService.LocalPlayerPartyValue?.Members.Any(hero => IsPupil(hero)
                && HeroCards.MakesFirstBurst(hero, CombatService, Container.Resolve<ValueTrackerService>())) != true));
        Watch(HeroCards.ObserveFighting(PartyService, EncounterService, IsPupil), (heroes, group) =>
        {
            Unfreeze();
            Ftue.CancelFingerPointer();
            if (heroes.Length == 0)
            {
                if (EncounterService.InEvent && PartyService.LocalPlayerPartyValue?.Members.Any(IsPupil) == false) Complete();
                return;
            }
            if (Array.Exists(heroes, HasJustCast))
            {
                Complete(); // they pressed the card while somebody still spoke of it
                return;
            }
            if (_chargeAbility) Array.ForEach(heroes, hero => HeroCards.Charge(hero, CardOf(hero)!));
            double from = GameTime.Seconds + _after;
            group.Add(Observable.EveryUpdate().Where(_ => Array.Exists(heroes, HasJustCast)).Take(1).Subscribe(_ => Complete()));
            // At once, or a press in the very frame in which a card becomes ready would come first.
            var changes = heroes.Select(hero => CardOf(hero)!.ObserveState().AsUnitObservable()).Append(Observable.EveryUpdate()).Merge();
            group.Add(changes.Where(_ => GameTime.Seconds >= from).Select(_ => Array.Find(heroes, CanCast)).WhereNotNull().Take(1)
                .Subscribe(hero => ForceCastAbility(hero, CardOf(hero)!, group)));
        });
    }

    private PlayerController? Controller => PartyService.LocalPlayerPartyValue?.Object.Get<PlayerController>();

    private static Ability? CardOf(Character hero) => hero.AbilitySet.UsualCard;

    private static bool HasJustCast(Character hero) => IsJustNow(CardOf(hero)!.BegunAt);

    /// <summary>Whoever has been pressed already, and only ends a strike first, is not asked for once more.</summary>
    private bool CanCast(Character hero) =>
        CardOf(hero) is { State.Phase: AbilityPhase.Idle } card && hero.AbilitySet.CanCast(card) == AbilityAvailabilityState.Ready
        && Controller?.IsCalled(SlotOf(hero)) != true;

    private int SlotOf(Character hero) => Array.IndexOf(PartyService.LocalPlayerPartyValue?.Members ?? [], hero);

    private bool IsPupil(Character hero) =>
        (_requiredCharacter == null || hero.Config == _requiredCharacter) && CardOf(hero) != null;

    private void ForceCastAbility(Character hero, Ability ability, CompositeDisposable group)
    {
        if (HeroCards.Find(hero) is not { } card) return;
        Freeze();
        var trying = new SerialDisposable();
        group.Add(trying);
        Ftue.ShowFingerPointer(card, () =>
        {
            var target = FindEnemy(_forceEnemyTarget);
            Unfreeze();
            // As any other press: whoever stands too far from a great blow runs there first.
            var (controller, slot) = (Controller, SlotOf(hero));
            if (target == null) controller?.TriggerAbility(slot);
            // Auto-play may be quicker.
            trying.Disposable = Observable.EveryUpdate().Where(_ => HasJustCast(hero) || ability.State.Phase == AbilityPhase.Casting
                    || (controller?.IsCalled(slot) != true && hero.TriggerAbility(ability, reportFailure: false, target)))
                .Subscribe(_ => Complete());
        }, darkenBackground: true);
    }
}
