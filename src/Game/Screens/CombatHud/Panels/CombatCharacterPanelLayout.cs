/*
 * Pairs heroes with panels by their place in the party and turns what happens to their abilities
 * into banners, refusals and panel models. OnStarted adopts the authored panels and then listens
 * to the member list. Each new list drops the subscriptions to the former heroes and makes them
 * anew through Follow. Within that, FollowAbilities is run again whenever a hero's action list
 * changes, so its subscriptions have a shorter life of their own.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Gives every hero of the party a panel whose press acts as that hero's key. The potions have their own file.</summary>
public sealed partial class CombatCharacterPanelLayout : Behaviour
{
    [Authored(Required = true)] private CombatCharacterPanelViewModel _panelTemplate = null!;
    [Authored(Required = true)] private SceneObject _layout = null!;
    [Authored] private AbilityCastFailBanner? _abilityCastFailBanner;
    [Authored] private AbilityCastSuccessBanner? _superchargeBanner;

    /// <summary>
    /// For usual cards. They take turns, since one card may follow before another has struck. What is played again keeps its own.
    /// </summary>
    [Authored] private AbilityCastSuccessBanner[] _abilityCastSuccessBanners = [];

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject("abilityKeys")] private readonly string[] _abilityKeyBindings = null!;

    /// <summary>
    /// The index is the hero's index in the party, and other methods look panels up by it. Panels
    /// without a hero stay at the end of the list, inactive.
    /// </summary>
    private readonly List<CombatCharacterPanelViewModel> _spawnedViewModels = [];
    /// <summary>
    /// Holds what is bound to the present members. Clear empties it for the next party and leaves
    /// it usable, while Dispose ends it for good.
    /// </summary>
    private readonly CompositeDisposable _characterDisposables = [];

    public void SetupCombatCharacterPanels()
    {
        // Has to come before the subscription: copies are made as children of the same layout, so
        // a list that arrived first would have its copies adopted a second time.
        Adopt(_layout, _spawnedViewModels, _abilityKeyBindings);
        Keep(_partyService.ObservePlayerPartyMembers.Subscribe(OnCharactersChanged));
    }

    public void OnCharactersChanged(IReadOnlyList<Character> characters)
    {
        // Without this, heroes who stay in the party would be followed twice, and each of their
        // casts would be reported twice.
        _characterDisposables.Clear();
        while (_spawnedViewModels.Count < characters.Count)
            Add(_panelTemplate.Copy(_layout, Container), _spawnedViewModels, _abilityKeyBindings);
        if (_partyService.LocalPlayerPartyValue?.PartyAbilitySet is { } party)
        {
            _characterDisposables.Add(party.AbilityCastFailed.Subscribe(OnAbilityCastFailed));
            _characterDisposables.Add(party.AbilityCastSuccess.Subscribe(OnPartyAbilityCastSucceeded));
            _characterDisposables.Add(party.ObserveRefused.Subscribe(pressed =>
            {
                // Buttons are searched at the moment of the press, so it does not matter that they
                // may have been hooked up to other potions since.
                _spawnedPotionButtons.Find(button => button.Ability == pressed)?.Object.Get<Refusal>()?.Refuse();
                if (!_encounterService.InEvent) _abilityCastFailBanner?.ShowResting();
            }));
        }
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            _spawnedViewModels[i].Object.Active = i < characters.Count;
            if (i < characters.Count) Follow(_spawnedViewModels[i], characters[i]);
        }
    }

    public void OnAbilityCastFailed(AbilityAvailabilityState reason) => _abilityCastFailBanner?.Show(reason);

    public void OnAbilityCastSucceeded(Character character, Ability ability)
    {
        // A supercharge has a banner of its own and takes no turn among the usual ones. What is
        // neither that nor a card gets none.
        if (ability.Type == AbilityType.SuperchargeAbility) _superchargeBanner?.Show(character.Stats, ability);
        else if (ability.Type.IsCard()) FindBannerFor(ability)?.Show(character.Stats, ability);
    }

    protected override void OnStarted()
    {
        SetupPotionButtons();
        SetupCombatCharacterPanels();
        _chestService.FindHelpedOnScreen = FindInWorld;
        Keep(_combatService.ObserveAliveEnemies.Subscribe(_ => _nextLook = 0)); // what was asked about a foe goes with it
        Keep(AbilityPassiveLeftInPeaceTriggerModule.ObserveThanks(_combatService).Subscribe(ShowThanks));
    }

    protected override void OnDestroyed()
    {
        _characterDisposables.Dispose();
        // Delegates are equal if object and method are the same, so this clears only its own entry
        // and leaves one that another layout has set meanwhile.
        if (_chestService.FindHelpedOnScreen == FindInWorld) _chestService.FindHelpedOnScreen = null; // or the whole run would stay in memory
    }

    /// <summary>
    /// False sorts before true, so a banner already about this ability wins. Otherwise the lowest
    /// Begun does: of 5 and 3, the one with 3. Without banners the result is null.
    /// </summary>
    private AbilityCastSuccessBanner? FindBannerFor(Ability ability) =>
        _abilityCastSuccessBanners.MinBy(banner => (!banner.IsAbout(ability), banner.Begun));

    /// <summary>Whoever did as a thing had asked reads what that was good for, as after a card.</summary>
    private void ShowThanks(Ability thanks)
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        float mana = thanks.OnCastModules.OfType<AbilityRestoreManaModule>().Sum(module => module.FindGain(party));
        // Only what still fits counts: a gain of 10 at 95 of 100 mana reads "+5 mana". Fractions
        // are cut off, and less than 1 gives no text.
        mana = MathF.Min(mana, party.MaxManaValue - party.Mana);
        FindBannerFor(thanks)?.Show(thanks.AbilitySource.Stats!, thanks, mana >= 1 ? $"+{NumberTexts.Of((int)mana)} mana" : "");
    }

    /// <summary>Takes over the widgets that were authored in the layout, before any are copied.</summary>
    private static void Adopt<T>(SceneObject layout, List<T> widgets, string[] keys) where T : Behaviour
    {
        // Only direct children are looked at, and their order decides which hero and which key
        // each of them gets.
        foreach (var child in layout.Children)
            if (child.Get<T>() is { } widget) Add(widget, widgets, keys);
    }

    private static void Add<T>(T widget, List<T> widgets, string[] keys) where T : Behaviour
    {
        // The count before adding is the new widget's index, so the first gets keys[0]. Widgets
        // beyond the last key are still added, but without a key.
        if (widgets.Count < keys.Length) KeyCap.Bind(widget.Object, keys[widgets.Count]);
        widgets.Add(widget);
    }

    private void Follow(CombatCharacterPanelViewModel panel, Character character)
    {
        _characterDisposables.Add(character.AbilitySet.AbilityCastFailed.Subscribe(reason =>
        {
            // Outside an encounter the reason does not matter: the banner speaks of resting, and
            // the panel itself does not refuse.
            if (!_encounterService.InEvent)
            {
                _abilityCastFailBanner?.ShowResting();
                return;
            }
            // Whoever pressed just after the last foe fell is not too far away from anybody.
            if (reason == AbilityAvailabilityState.NoTargetsInRange && _combatService.ActiveEnemies.Length == 0) return;
            panel.Refuse();
            OnAbilityCastFailed(reason);
        }));
        _characterDisposables.Add(character.AbilitySet.AbilityCastSuccess.Subscribe(ability => OnAbilityCastSucceeded(character, ability)));
        _characterDisposables.Add(character.ObserveSpared.Subscribe(from =>
        {
            panel.Refuse();
            _abilityCastFailBanner?.ShowSpared(from);
        }));
        _characterDisposables.Add(character.Stats.ObserveIsDead().Subscribe(isDead =>
        {
            _nextLook = 0; // nobody calls for the fallen
            if (isDead) panel.Show(default);
        }));

        // It is cleared alone when the action list changes, so the hero's other subscriptions live
        // on. As a member of the outer collection it still ends with the party.
        var following = new CompositeDisposable(); // anew whenever the hero learns something
        _characterDisposables.Add(following);
        _characterDisposables.Add(character.AbilitySet.ObserveActionList().Subscribe(_ =>
        {
            following.Clear();
            FollowAbilities(panel, character, following);
        }));
    }

    private void FollowAbilities(CombatCharacterPanelViewModel panel, Character character, CompositeDisposable following)
    {
        // A hero without such a supercharge counts as uncharged. The constant 0 is needed, since
        // CombineLatest below waits for a value from each source and the panel would otherwise
        // never get a model.
        var progress = (character.AbilitySet.Supercharge?.ChargeModule as AbilitySuperchargeModule)?.ObserveProgress
            ?? Observable.Return(0f);
        // Passes on only the crossing of 1: going from 0.4 to 0.6 is silent, from 0.9 to 1 is not.
        var isCharged = progress.Select(static charge => charge >= 1).DistinctUntilChanged();

        panel.Object.GetBelow<CharacterCard>(withInactive: true)?.Setup(character);
        panel.Object.GetBelow<EntitySuperchargeBar>(withInactive: true)?.Configure(character.AbilitySet);
        following.Add(character.Stats.ObserveHealth
            .CombineLatest(character.Stats.ObservableStatValue(Stat.MaxHealth), character.Stats.ObserveLevel, isCharged,
                (health, maxHealth, level, charged) => Describe(character.Config, health, maxHealth, level, charged))
            .Subscribe(model => panel.Model = model));

        // Health and level are followed by now, so a panel without a button still shows them. What
        // comes after is about the button's card.
        if (panel.Object.GetBelow<PlayerAbilityButton>(withInactive: true) is not { } button) return;
        // The hero's card is read again whenever the charge becomes full or stops being so. A card
        // that the button already has is not hooked up twice.
        following.Add(isCharged.Subscribe(_ =>
        {
            if (character.AbilitySet.Card is { } card && card != button.Ability) button.Hookup(card, character);
        }));
        // Who gets dizzy in mid-cast has the card back, and it must not look as if nobody had pressed it.
        foreach (var ability in character.AbilitySet.ActionList)
        {
            if (!ability.Type.IsCard()) continue;
            following.Add(ability.ObserveGiven.Subscribe(by => panel.ShowGiver(by.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon)));
            // Pairwise compares each phase with the one before, so only a direct step from Casting
            // to Cooldown counts. A cast that passes through InProgress does not match, and
            // neither does one cut short by the hero's death.
            following.Add(ability.ObservePhase().Pairwise()
                .Where(phases => phases == (AbilityPhase.Casting, AbilityPhase.Cooldown) && ability.WasCalledOff && !character.Stats.IsDead)
                .Subscribe(_ => panel.Refuse()));
        }
    }

    /// <summary>
    /// Builds the whole model anew for any change, so no value of an earlier one lingers. A hero
    /// without rarity or stats config gets null for the frame or the type.
    /// </summary>
    private static CombatCharacterPanelModel Describe(
        CharacterConfig character, float health, float maxHealth, int level, bool isCharged) => new()
        {
            CharacterId = character.Id,
            CharacterIcon = character.Icon,
            RarityFrame = character.Rarity?.RarityFrame,
            Level = level,
            Type = new ElementIconModel(character.StatsConfig?.Type),
            Health = health,
            MaxHealth = maxHealth,
            SuperchargeActive = isCharged,
        };
}
