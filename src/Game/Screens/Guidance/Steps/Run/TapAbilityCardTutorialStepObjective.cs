using Engine.Content;
using R3;
using Talvik.Abilities;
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

    public override void Initialize()
    {
        base.Initialize();
        Watch(HeroCards.ObserveFighting(PartyService, EncounterService, IsPupil), (heroes, group) =>
        {
            Unfreeze();
            Ftue.CancelFingerPointer();
            if (heroes.Length == 0) return;
            if (Array.Exists(heroes, HasJustCast))
            {
                Complete(); // they pressed the card while somebody still spoke of it
                return;
            }
            if (_chargeAbility) Array.ForEach(heroes, HeroCards.Charge);
            // At once, or a press in the very frame in which a card becomes ready would come first.
            var changes = heroes.Select(hero => hero.AbilitySet.UsualCard!.ObserveState().AsUnitObservable()).Append(Observable.EveryUpdate()).Merge();
            group.Add(changes.Select(_ => Array.Find(heroes, CanCast)).WhereNotNull().Take(1)
                .Subscribe(hero => ForceCastAbility(hero, hero.AbilitySet.UsualCard!, group)));
        });
    }

    private bool HasJustCast(Character hero) => IsJustNow(hero.AbilitySet.UsualCard!.BegunAt);

    private static bool CanCast(Character hero) =>
        hero.AbilitySet.UsualCard!.State.Phase == AbilityPhase.Idle && hero.AbilitySet.CanCast(hero.AbilitySet.UsualCard!) == AbilityAvailabilityState.Ready;

    private bool IsPupil(Character hero) =>
        (_requiredCharacter == null || hero.Config == _requiredCharacter) && hero.AbilitySet.UsualCard != null;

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
            // Auto-play may be quicker.
            trying.Disposable = Observable.EveryUpdate()
                .Where(_ => ability.State.Phase == AbilityPhase.Casting || hero.TriggerAbility(ability, reportFailure: false, target))
                .Subscribe(_ => Complete());
        }, darkenBackground: true);
    }
}
