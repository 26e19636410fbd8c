/*
 * Keeps a seen and an explored flag for each theme, and works out once, from the doors of all
 * rooms, which branch themes a theme leads to. Marks and resets pass through Store, which
 * announces real changes and saves on request. Loading replaces all states and announces them
 * itself, without saving.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Saves;

namespace Talvik.Generation;

/// <summary>Which themes the player has seen and explored, and which branch themes a theme's rooms lead to.</summary>
public sealed class DungeonThemeService : ISaveHandler
{
    private readonly OrderedDictionary<DungeonTheme, ThemeState> _themeStates = [];
    private readonly Event<DungeonTheme> _stateChanged = new();
    private readonly List<DungeonTheme> _allThemes;
    private readonly ILookup<DungeonTheme?, DungeonTheme> _linkedThemes;

    [Inject] private readonly SaveService _saveService = null!;

    public DungeonThemeService(DungeonRoomDatabase dungeonRoomDatabase)
    {
        var rooms = dungeonRoomDatabase.GetAllContents();
        _allThemes = [.. rooms.Select(static room => room.Theme).OfType<DungeonTheme>().Distinct()];
        // Several doors from theme A to theme B give one link. Rooms without a theme keep theirs
        // under the null key.
        _linkedThemes = rooms.SelectMany(static room => room.BranchDoors, static (room, door) => (room.Theme, door.BranchTheme))
            .Where(static link => link.BranchTheme != null).Distinct()
            .ToLookup(static link => link.Theme, static link => link.BranchTheme!);
    }

    public ThemeState GetThemeState(DungeonTheme? theme) => theme == null ? ThemeState.Default : _themeStates.GetValueOrDefault(theme);

    public Observable<ThemeState> ObserveThemeState(DungeonTheme theme) =>
        _stateChanged.Follow(theme, GetThemeState);

    /// <summary>
    /// Empty, not an error, for a theme whose rooms have no themed branch doors.
    /// </summary>
    public IEnumerable<DungeonTheme> GetLinkedThemes(DungeonTheme? theme) => _linkedThemes[theme];

    /// <returns>False if the theme was marked already.</returns>
    public bool MarkThemeAsSeen(DungeonTheme theme, bool updateSave) => Store(theme, GetThemeState(theme) with { Seen = true }, updateSave);

    /// <returns>False if the theme was marked already.</returns>
    public bool MarkThemeAsExplored(DungeonTheme theme, bool updateSave) =>
        Store(theme, GetThemeState(theme) with { Explored = true }, updateSave);

    public void DebugResetThemeSeen(IEnumerable<DungeonTheme> themes)
    {
        foreach (var theme in themes) Store(theme, ThemeState.Default, updateSave: false);
    }

    public void GetSaveData(SaveData saveData) => saveData.Themes = new ThemeSaveData
    {
        ThemeStates = [.. _themeStates.Select(static entry =>
            new ThemeStateSaveData { Id = entry.Key.Id, Seen = entry.Value.Seen, Explored = entry.Value.Explored })],
    };

    /// <summary>
    /// Null data clears all states. A saved id that no room's theme has is dropped, so the next
    /// save lacks it.
    /// </summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var former = _themeStates.Keys.ToList();
        _themeStates.Clear();
        foreach (var saved in saveData?.Themes?.ThemeStates ?? [])
            if (_allThemes.Find(theme => theme.Id == saved.Id) is { } theme)
                _themeStates[theme] = new ThemeState(saved.Seen, saved.Explored);
        // Published only once all states are in place, and for former themes too: with A and B
        // before and B and C in the save, A must be announced as it falls back to the default.
        foreach (var theme in former.Union(_themeStates.Keys).ToList()) _stateChanged.Publish(theme);
        return Observable.Return(Unit.Default);
    }

    private bool Store(DungeonTheme theme, ThemeState state, bool updateSave)
    {
        // An unchanged state causes neither an event nor a save.
        if (GetThemeState(theme) == state) return false;
        _themeStates[theme] = state;
        _stateChanged.Publish(theme);
        if (updateSave) _saveService.Save();
        return true;
    }
}
