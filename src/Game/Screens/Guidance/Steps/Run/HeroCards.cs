using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Streams;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Screens.CombatHud;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>What the lesson and the helper that point at a hero's card share.</summary>
internal static class HeroCards
{
    /// <summary>
    /// The living heroes during a room's event, and none outside it. Published anew when somebody falls or gets up: a finger that
    /// waits for a fallen hero would lock the screen.
    /// </summary>
    public static Observable<Character[]> ObserveFighting(IPartyService party, EncounterService rooms, Predicate<Character> include) =>
        party.ObservePlayerPartyMembers
            .Select(members => members.Select(static member => member.Stats.ObserveIsDead()).CombineLatestList()
                .Select(_ => Array.FindAll(members, member => !member.Stats.IsDead && include(member)))).Switch()
            .CombineLatest(rooms.ObserveInEvent, static (heroes, inEvent) => inEvent ? heroes : []);

    /// <summary>Has the ability ready at once, and all mana there: nobody has yet been told what is missing on a card without any.</summary>
    public static void Charge(Character hero, Ability card)
    {
        card.Recharge();
        if (hero.OwningParty is { } party) party.ModifyMana(party.MaxManaValue);
    }

    /// <summary>
    /// Whether what sticks to foes would burst if this hero's usual card were played now, and the player has never made that happen.
    /// </summary>
    public static bool MakesFirstBurst(Character hero, CombatService combat, ValueTrackerService counters) =>
        counters.GetValue(TrackerKeyConstants.Burst) == 0 && hero.AbilitySet.UsualCard is { } card && combat.FindCombos(card).Count > 0;

    /// <summary>The rectangle of a hero's card in the HUD, also of a hidden one.</summary>
    public static UiRect? Find(Character hero) => Guide.Views<CombatCharacterPanelViewModel>(withInactive: true)
        .Find(card => card.Model?.CharacterId == hero.Config.Id)?.Transform as UiRect;
}
