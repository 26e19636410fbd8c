using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Settings;

namespace Talvik.Fight;

/// <summary>Casts for the player while auto-play is on. Plain attacks need no help.</summary>
public sealed class AutoCombatService : IDisposable
{
    private readonly CardAdviceService _cardAdviceService;
    private readonly CombatService _combatService;
    private readonly EncounterService _encounterService;
    private readonly IPartyService _partyService;
    private readonly SettingsService _settingsService;
    private readonly IDisposable _subscriptions;
    private AutoCombatConfig _config;
    private Character[]? _characters;

    public AutoCombatService(IConfigService configService, IPartyService partyService, EncounterService encounterService,
        SettingsService settingsService, CombatService combatService, CardAdviceService cardAdviceService)
    {
        _cardAdviceService = cardAdviceService;
        (_encounterService, _partyService, _settingsService, _combatService) = (encounterService, partyService, settingsService, combatService);
        _subscriptions = Disposable.Combine(
            configService.ObserveConfig<AutoCombatConfig>().Subscribe(config => _config = config),
            partyService.ObservePlayerPartyMembers.Subscribe(members => _characters = members),
            Observable.EveryUpdate().Subscribe(_ => TriggerReadyAbilities()));
    }

    /// <summary>Not while the game stands still: then it is the player's turn, as in a lesson.</summary>
    public void TriggerReadyAbilities()
    {
        if (!_settingsService.IsAutoPlayActive || _characters == null || !_encounterService.InEvent || GameTime.Scale <= 0) return;
        if (_config.AutoCastAbilities)
            foreach (var character in _characters) TriggerAbilityIfReady(character);
        if (_config.AutoCastSummonAbility) TriggerSummonIfReady();
    }

    /// <summary>
    /// A friend who can do nothing is freed first. The supercharge comes next, then the hero's own ability, which stands behind the plain attack.
    /// </summary>
    public void TriggerAbilityIfReady(Character character)
    {
        if (character.FindLoadToClear() is { } load)
        {
            character.Digs = load;
            return;
        }
        if (GreatBlows.IsBetterLeftToFriend(character, _characters ?? [], _combatService)) return;
        var actions = character.AbilitySet.ActionList;
        for (int i = 0; i < actions.Count; i++)
        {
            if (actions[i].ChargeModule is not AbilitySuperchargeModule) continue;
            if (IsReady(actions[i]) && character.TriggerAbility(actions[i])) return;
            break;
        }
        if (actions.Count > 1 && IsReady(actions[1]) && !TakesFromNext(character)) character.TriggerAbility(actions[1]);
    }

    public void TriggerSummonIfReady()
    {
        if (_partyService.LocalPlayerPartyValue is { PartySummonAbility: { } summon } party)
            party.PartyAbilitySet.TryAbility(summon, target: null);
    }

    public void Dispose() => _subscriptions.Dispose();

    /// <summary>
    /// Whether their card takes the mana that the bar marks for the next word. Once a foe has said it everybody does what they can: who also keeps to
    /// the bar then plays as well as a good hand, and nobody would play by hand.
    /// </summary>
    private bool TakesFromNext(Character character) =>
        !GreatBlows.IsAnyWoundUp(_combatService) && _cardAdviceService.FindSpoilt(character) != null;

    /// <summary>
    /// A cheap test for every frame, which spares the search for a target. Nor does anything come that a foe only waits for, or that takes the mana
    /// from what a storm asks for.
    /// </summary>
    private bool IsReady(Ability ability) => ability is { Phase: AbilityPhase.Idle, AbilityAvailabilityState: AbilityAvailabilityState.Ready }
        && !GreatBlows.WouldSetOff(ability, _combatService) && !GreatBlows.IsInVain(ability, _combatService);
}
