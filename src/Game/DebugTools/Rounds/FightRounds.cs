using Engine.Content;
using Engine.Figures;
using Engine.Figures.Store;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Inventory;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Potions;
using Talvik.Scenes;
using Talvik.Summons;

namespace Talvik.DebugTools.Rounds;

/// <summary>Lets the party fight in one room without end: won or lost, everybody is well again and others wait.</summary>
public sealed class FightRounds : Behaviour
{
    private const float Arrival = 0.8f; // seconds for a look at the heroes alone

    /// <summary>The fights, in the order in which they are played.</summary>
    [Authored] private EncounterConfig[] _fights = [];

    /// <summary>Where the party stands.</summary>
    [Authored(Required = true)] private PartyNavNode _place = null!;

    /// <summary>Puts the foes of a fight into the room.</summary>
    [Authored(Required = true)] private CombatEventSpawner _foes = null!;

    /// <summary>The potions on the party's belt, refilled for each fight as far as the player owns them, and the party's summon.</summary>
    [Authored] private PotionItemDefinition[] _potions = [];
    [Authored] private SummonAbility? _summon;

    [Authored] private AudioClip? _music;
    [Authored] private AudioClip? _ambience;

    /// <summary>How foes appear.</summary>
    [Authored] private AbilityVisualEffect? _arrival;

    /// <summary>Seconds of rest before and after each fight.</summary>
    [Authored] private float _before = 1.2f, _after = 3.2f;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly PotionsService _potionsService = null!;
    [Inject] private readonly SummonService _summonService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService = null;

    /// <summary>Builds the bodies of all foes before they are needed.</summary>
    [Inject(Optional = true)] private readonly FigureStore? _figures = null;

    private bool _isWon, _isLost;

    protected override void OnStarted()
    {
        Keep(_encounterService.ObserveEventComplete.Subscribe(won => _isWon = won));
        Keep(_partyService.ObservePlayerCharactersDead.Subscribe(lost => _isLost = lost));
        Run().Detach();
    }

    private async Task Run()
    {
        _audioService?.SetBackgroundMusic(_music == null ? null : [_music], _ambience);
        await Wait.Until(() => _partyService.LocalPlayerPartyValue != null);
        var party = _partyService.LocalPlayerPartyValue!;
        foreach (var foe in _fights.SelectMany(static fight => fight.Event?.AllEnemies() ?? []))
            foreach (var body in foe.VisualsTemplate?.Root.GetAllBelow<Model>(withInactive: true) ?? []) _figures?.Figure(body.Figure);
        _potionsService.SetPotions(_potions, triggerSave: false);
        _potionsService.ValidatePotionSlots();
        _summonService.SetPlayerSummon(_summon);
        _navigationService.SetActivePartyNode(_place);
        _partyService.SetPartyTransform(_place.PartyTransform, instant: true);
        await Wait.NextFrame();
        foreach (var hero in party.Members) Prepare(party, hero);
        party.PartySummonAbility?.ChargeModule.FullyCharge();
        await FigureLoading.UntilBuilt(Object.Scene!.Roots);
        _encounterService.SetEncounter(_fights[0], startNewEncounter: true); // the board tells already how strong they are
        _encounterService.TriggerPortalInEvent();
        await Wait.Seconds(Arrival);
        for (int i = 0; !IsDestroyed; i = (i + 1) % _fights.Length) await Fight(party, _fights[i]);
    }

    private async Task Fight(Party party, EncounterConfig fight)
    {
        _encounterService.SetEncounter(fight, startNewEncounter: true);
        _encounterService.ClearEvent();
        _potionsService.ResetPotionCharges();
        var foes = _foes.Copy(_foes.Transform.Position, _foes.Transform.Rotation);
        foes.Object.Active = true;
        await Wait.Until(() => foes.Object.Children.Count > 0);
        await FigureLoading.UntilBuilt([foes.Object]);
        foreach (var foe in foes.Object.Children) _arrival?.Copy(foe.Transform.Position, Quaternion.Identity).SetupVFX();
        await Wait.Seconds(_before);
        _encounterService.TriggerEvent();
        await Wait.Until(() => _isWon || _isLost);
        if (IsDestroyed) return;
        _encounterService.ClearEvent();
        await Wait.Seconds(_after);
        foes.Object.Destroy();
        foreach (var hero in party.Members) hero.Stats.Recover();
        party.ModifyMana(party.MaxManaValue);
    }

    /// <summary>Also has what the first lesson teaches, ready to be used, whatever the player's own heroes have learnt.</summary>
    private static void Prepare(Party party, Character hero)
    {
        hero.Movement.WarpTo(party.GetPartyMemberPosition(hero).Position);
        hero.AbilitySet.SetActionList([.. hero.Config.Attacks, hero.Config.SkillTree?.BaseSkill.SkillTreeNodes[0].Ability]);
        foreach (var ability in hero.AbilitySet.ActionList)
            if (ability.Type == AbilityType.SuperchargeAbility) ability.ChargeModule.FullyCharge();
    }
}
