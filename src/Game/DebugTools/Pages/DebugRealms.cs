/*
 * Unlocks and locks realms, completes their dungeons and changes their level and quest progress.
 * The chosen realm lives in _currentRealm, which ListRealms keeps valid as the database changes. A
 * stream built from it joins the realm's world and dungeon states and passes them to Show, which
 * sets the rows. The commands read the chosen realm's dungeon when pressed and do nothing without
 * one.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Generation;
using Talvik.Player;
using Talvik.Run;
using Talvik.Worlds;

namespace Talvik.DebugTools.Pages;

public sealed class DebugRealms() : DebugPage("Realms")
{
    [Inject] private WorldService _worldService = null!;
    [Inject] private IPlayerService _playerService = null!;
    [Inject] private DungeonService _dungeonService = null!;
    [Inject] private DungeonThemeService _dungeonThemeService = null!;
    [Inject] private WorldDefinitionDatabase _worldDefinitionDatabase = null!;

    private readonly CurrentValue<WorldDefinition?> _currentRealm = new(null);
    private int _realmDropdown, _clearLevelButton, _failLevelButton, _realmLevel, _increaseLevelButton, _decreaseLevelButton;
    private int _questProgressLabel, _questProgressSlider, _setQuestProgressButton;
    private float _questProgress;

    private DungeonInstanceDefinition? Dungeon => _currentRealm.Value?.DungeonDefinition;

    public void UnlockAllRealms()
    {
        // NextWorld is read again on each pass, and the loop ends when no realm is left.
        while (_worldService.NextWorld is { } realm)
        {
            ReachLevelOf(realm);
            // Stops on a refusal; otherwise the same realm could come up again and the loop would
            // not end.
            if (!_worldService.UnlockWorld(realm, updateSave: true)) return;
        }
    }

    /// <summary>Only raises the player's level, and late enough to close the menu and watch what the game makes of it.</summary>
    public void UnlockNextRealm() => Observable.Timer(TimeSpan.FromSeconds(3)).Subscribe(_ =>
    {
        // Read when the timer fires, so it is the next realm at that moment, not at the press.
        if (_worldService.NextWorld is { } realm) ReachLevelOf(realm);
    });

    public void LockAllRealms() => _worldService.DebugLockWorlds();

    public void CompleteLevel(bool cleared)
    {
        if (Dungeon is not { } dungeon) return;
        _dungeonService.DebugCompleteDungeon(dungeon, cleared);
        dungeon.ClearGeneratedLevel();
    }

    /// <summary>
    /// The sign of delta picks the loop: 2 raises the level twice, -2 lowers it twice and 0 does
    /// nothing.
    /// </summary>
    public void ModifyRealmLevel(int delta)
    {
        if (Dungeon is not { } dungeon) return;
        for (int i = 0; i < delta; i++) _dungeonService.DebugIncreaseRealmLevel(dungeon);
        for (int i = 0; i > delta; i--)
        {
            _dungeonService.DebugDecreaseRealmLevel(dungeon);
            // Read after the decrease, so adding one gives the level just left: going from 3 to 2
            // gives 3.
            int levelLeft = _dungeonService.GetDungeonState(dungeon).EvolutionLevel + 1;
            var themes = _dungeonThemeService.GetLinkedThemes(dungeon.Encounter.Theme);
            // Resets only the linked themes that need exactly the level just left, so they count
            // as unseen when it is reached again.
            _dungeonThemeService.DebugResetThemeSeen(themes.Where(theme => theme.EvolutionLevelRequired == levelLeft));
        }
    }

    public void SetQuestProgress()
    {
        // Sends the value last stored by the slider or by Show.
        if (Dungeon is { } dungeon) _dungeonService.DebugSetQuestProgress(dungeon, _questProgress);
    }

    protected override void AddRows()
    {
        AddButton("Unlock all realms", UnlockAllRealms);
        AddButton("Unlock next realm", UnlockNextRealm);
        AddButton("Lock all realms", LockAllRealms);
        // A placeholder until ListRealms supplies the names and the callback.
        _realmDropdown = Menu.AddDropdown(PanelId, 0, ["No realms"], null, this, "Realm");
        _clearLevelButton = AddButton("Clear Level", () => CompleteLevel(true));
        _failLevelButton = AddButton("Fail Level", () => CompleteLevel(false));
        _realmLevel = AddLabel();
        _increaseLevelButton = AddButton("Increase Realm Level", () => ModifyRealmLevel(1));
        _decreaseLevelButton = AddButton("Decrease Realm Level", () => ModifyRealmLevel(-1));
        _questProgressLabel = AddLabel();
        // Has no range or callback yet; Show sets both from the current quest.
        _questProgressSlider = Menu.AddSlider(PanelId, 0, 0, 0, 0, null, this);
        _setQuestProgressButton = AddButton("Set Quest Progress", SetQuestProgress);
        // Null and empty lists are filtered out, because ListRealms takes the first realm.
        Follow(_worldDefinitionDatabase.ObserveContents.Where(realms => realms is { Count: > 0 }), ListRealms);
        // Switch leaves the previous realm's states behind when another is chosen.
        Follow(_currentRealm.Select(ObserveStates).Switch(), states => Show(states.World.Locked, states.Dungeon));
    }

    /// <summary>
    /// Passes the difference, since the service takes a change and not a target: level 7 with 10
    /// required gives 3.
    /// </summary>
    private void ReachLevelOf(WorldDefinition realm) =>
        _playerService.DebugModifyPlayerLevel(realm.PlayerLevelRequired - _playerService.PlayerLevel);

    private void ListRealms(List<WorldDefinition> contents)
    {
        var realms = contents.OrderBy(realm => realm.PlayerLevelRequired).ToList();
        // Keeps the choice if it is still listed. Otherwise, as on the first call, it takes the
        // realm with the lowest required level.
        if (!realms.Contains(_currentRealm.Value!)) _currentRealm.Value = realms[0];
        // The callback indexes the same sorted list that gave the names, so positions match.
        Menu.ConfigureDropdown(_realmDropdown, realms.IndexOf(_currentRealm.Value!), realms.ConvertAll(realm => realm.Name),
            (_, index) => _currentRealm.Value = realms[index]);
    }

    /// <summary>
    /// CombineLatest waits for a value from both sides, so a missing realm or dungeon is replaced
    /// by a default state; without that nothing would reach Show.
    /// </summary>
    private Observable<(WorldState World, DungeonState Dungeon)> ObserveStates(WorldDefinition? realm) => Observable.CombineLatest(
        realm == null ? Observable.Return(WorldState.Default) : _worldService.ObserveWorldState(realm),
        realm?.DungeonDefinition is { } dungeon ? _dungeonService.ObserveDungeonState(dungeon) : Observable.Return(DungeonState.Default),
        static (world, state) => (world, state));

    private void Show(bool isLocked, DungeonState state)
    {
        var definition = Dungeon?.DungeonDefinition;
        // The subtraction binds tighter than ??, so five levels give 4 and a missing definition
        // gives 0.
        int level = state.EvolutionLevel, last = definition?.EvolutionLevels.Count - 1 ?? 0;
        Menu.ConfigureButton(_clearLevelButton, !isLocked);
        Menu.ConfigureButton(_failLevelButton, isLocked && _currentRealm.Value != null);
        // Levels count from zero but are shown from one: level 2 with last 4 reads "3/5".
        Menu.ConfigureLabel(_realmLevel, isLocked || definition == null ? "Realm locked" : $"Realm level: {level + 1}/{last + 1}");
        Menu.ConfigureButton(_increaseLevelButton, !isLocked && level < last);
        Menu.ConfigureButton(_decreaseLevelButton, !isLocked && level > 0);

        // Null if the definition, the data for this level or its quest is missing; the quest rows
        // are then disabled.
        var quest = definition?.GetEvolutionLevelData(level)?.Quest;
        // Each new state overwrites the stored slider value, so a move not yet sent is lost.
        _questProgress = quest == null ? 0 : state.QuestProgress;
        Menu.ConfigureLabel(_questProgressLabel,
            quest == null ? "No quest" : $"{quest.QuestObjectiveText}: {_questProgress}/{quest.TargetValue}");
        // The quest's target becomes the slider's maximum, and moving it only stores the value for
        // the button.
        Menu.ConfigureSlider(_questProgressSlider, 0, _questProgress, quest?.TargetValue ?? 0, 0, quest != null,
            (_, value) => _questProgress = value);
        Menu.ConfigureButton(_setQuestProgressButton, quest != null);
    }
}
