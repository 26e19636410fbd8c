/*
 * Lets a tester step through the party, pick an ability of the active character or of the party,
 * and cast it on dummies. Two observed values drive the panel: the character index and the current
 * ability. A new character replaces the ability list and selects its first ability; a new ability
 * rebuilds the rows and sets up the dummies. Player control, idling and the combat UI config are
 * changed at the start and put back on destruction.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.UI;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>The panel of the scene in which abilities are tried on dummies. This file holds the choice of caster and ability.</summary>
public sealed partial class AbilityTestUI : Behaviour
{
    private const float CertainCrit = 100;

    /// <summary>The first target of each follows the active character.</summary>
    [Authored] private VirtualCamera[] _cameraTargets = [];
    [Authored(Required = true)] private Button _nextCharacterButton = null!;
    [Authored(Required = true)] private Button _previousCharacterButton = null!;
    [Authored(Required = true)] private Label _characterText = null!;
    [Authored(Required = true)] private Party _characterParty = null!;
    [Authored(Required = true)] private Dropdown _enemyTypeDropdown = null!;
    [Authored(Required = true)] private Toggle _onlyCritToggle = null!;

    /// <summary>A row for each ability.</summary>
    [Authored(Required = true)] private AbilityListEntryViewModel _abilityEntryPrefab = null!;
    [Authored(Required = true)] private SceneObject _abilityLayout = null!;

    /// <summary>Where the potions and summons are listed, which belong to the party as a whole.</summary>
    [Authored(Required = true)] private SceneObject _partyAbilityLayout = null!;
    [Authored] private PotionItemDefinition[] _potions = [];
    [Authored] private SummonAbility[] _summons = [];

    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly ElementalTypeDatabase _elementalTypeDatabase = null!;

    private readonly CurrentValue<int> _activeCharacterIndex = new(0);
    private readonly CurrentValue<Ability?> _currentAbility = new(null);
    private readonly ViewList<AbilityListEntryModel> _spawnedEntries = new(), _spawnedPartyEntries = new();
    private AbilitySet? _currentAbilitySet;
    private IReadOnlyList<Ability> _currentAbilities = [], _currentPartyAbilities = [];
    /// <summary>
    /// Null until the config has arrived; without it nothing is put back.
    /// </summary>
    private CombatUIConfig? _combatUIBackup;

    /// <summary>What makes a character's hits critical. One who is left while that is on keeps it.</summary>
    private readonly Dictionary<Character, Guid> _critModifierIds = [];

    /// <summary>
    /// Null while the party is empty or the index lies outside it.
    /// </summary>
    public Character? ActiveCharacter => MemberAt(_characterParty.Members, _activeCharacterIndex.Value);

    /// <summary>
    /// Also fires when the members change, and then the same index may mean another character.
    /// </summary>
    public Observable<Character?> ObserveActiveCharacter() =>
        _characterParty.ObserveMembers().CombineLatest(_activeCharacterIndex, MemberAt);

    public void SetCharacter(int index) => _activeCharacterIndex.Value = index;

    /// <param name="selection">The clique's index in the database.</param>
    public void SetEnemyDummiesType(int selection)
    {
        // The dropdown's options are filled from the same list in the same order, so its index
        // fits.
        var type = _elementalTypeDatabase.GetAllContents()[selection];
        foreach (var dummy in _enemyTrainingDummies) dummy.SetType(type);
    }

    protected override void OnStarted()
    {
        HideMarkers();
        _playerService.EnablePlayerControls(false);
        _playerService.GoIdle(true); // nobody attacks unasked
        // Must come before the dropdown and the abilities are followed, since both work on the
        // arrays it fills.
        FindDummies();
        _enemyTypeDropdown.SetOptions(_elementalTypeDatabase.GetAllContents().Select(static type => type.Name));
        Keep(_enemyTypeDropdown.Changed.Subscribe(SetEnemyDummiesType));
        // Prepending the toggle's present state applies it without waiting for a first click.
        Keep(_onlyCritToggle.Changed.Prepend(_onlyCritToggle.On)
            .CombineLatest(ObserveActiveCharacter(), static (onlyCrits, character) => (onlyCrits, character))
            .Subscribe(now => ForceCrits(now.character, now.onlyCrits)));
        Begin().Detach();
    }

    protected override void OnDestroyed()
    {
        _abilityDisposables.Dispose();
        // The places hold friendly and enemy dummies alike, so both groups are taken out of
        // combat.
        foreach (var dummy in _places.Keys) _combatService.RemoveActiveEnemy(dummy);
        _playerService.GoIdle(false);
        _playerService.EnablePlayerControls(true);
        if (_combatUIBackup is { } backup) _configService.UpsertConfig(backup);
    }

    private static Character? MemberAt(Character[] members, int index) => index >= 0 && index < members.Length ? members[index] : null;

    private void HideMarkers()
    {
        // Subscribed before the new config is written, and for one value only: otherwise the
        // backup would be replaced by that new config.
        _configService.ObserveConfig<CombatUIConfig>().Take(1).Subscribe(config => _combatUIBackup = config);
        _configService.UpsertConfig(new CombatUIConfig());
    }

    private void ForceCrits(Character? character, bool onlyCrits)
    {
        if (character == null) return;
        // The old modifier goes first, so a character chosen again does not collect a second one.
        if (_critModifierIds.Remove(character, out var old)) character.Stats.RemoveStatModifier(Stat.CritChance, old);
        if (!onlyCrits) return;
        _critModifierIds[character] =
            character.Stats.AddStatModifier(Stat.CritChance, CertainCrit, isMultiplier: false, modifyBase: false);
    }

    /// <summary>Waits a frame, until the party's members have started.</summary>
    private async Task Begin()
    {
        await Wait.NextFrame();
        // The panel may have been destroyed during that frame, and its cleanup would already be
        // over.
        if (IsDestroyed) return;
        var shared = _potions.Select(static potion => potion.Ability).OfType<Ability>().Concat(_summons);
        _currentPartyAbilities = [.. shared.Select(_characterParty.PartyAbilitySet.AddAbility)];
        // The character comes first: it fills the ability list and sets the ability that the next
        // subscription shows.
        Keep(ObserveActiveCharacter().Subscribe(Follow));
        Keep(_currentAbility.Subscribe(Follow));
        Keep(_nextCharacterButton.Clicked.Subscribe(_ => Step(1)));
        Keep(_previousCharacterButton.Clicked.Subscribe(_ => Step(-1)));
        Keep(_triggerAbilityButton.Clicked.Subscribe(_ => Trigger()));
    }

    private void Step(int way)
    {
        int count = _characterParty.Members.Length;
        // Adding the count keeps the remainder from going negative: with three members, stepping
        // back from index 0 gives (0 - 1 + 3) % 3 = 2. With nobody active IndexOf gives -1, and a
        // step forward leads to index 0.
        if (count > 0) SetCharacter((Array.IndexOf(_characterParty.Members, ActiveCharacter) + way + count) % count);
    }

    private void ShowRows(Ability? chosen)
    {
        // The entries are made anew for each choice: a click only sets the current ability, and
        // the marks follow when that change arrives here.
        _spawnedEntries.Show([.. _currentAbilities.Select(Row)], _abilityEntryPrefab, _abilityLayout);
        _spawnedPartyEntries.Show([.. _currentPartyAbilities.Select(Row)], _abilityEntryPrefab, _partyAbilityLayout);

        AbilityListEntryModel Row(Ability ability) =>
            new(ability) { Selected = ability == chosen, OnClicked = () => _currentAbility.Value = ability };
    }

    private void Follow(Character? character)
    {
        // Set before the ability changes below, because its subscriber lists the rows from these
        // fields.
        _currentAbilitySet = character?.AbilitySet;
        _currentAbilities = _currentAbilitySet?.Abilities ?? [];
        foreach (var rig in _cameraTargets)
            if (rig.Targets.Count > 0) rig.Targets[0].Place = character?.Transform;
        foreach (var member in _characterParty.Members) member.ToggleActive(member == character);
        _characterText.Text = character == null ? "None" : $"{character.Config.Name} ({character.Config.Role})";
        // A character without abilities leaves none chosen, and for that both groups of dummies
        // are hidden.
        _currentAbility.Value = _currentAbilities.Count > 0 ? _currentAbilities[0] : null;
    }
}
