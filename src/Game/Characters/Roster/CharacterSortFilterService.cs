using Engine.Streams;
using R3;
using Talvik.Saves;

namespace Talvik.Roster;

/// <summary>How all lists of heroes are sorted and filtered. The filter is forgotten when the game ends.</summary>
public sealed class CharacterSortFilterService(SaveService saveService) : ISaveHandler
{
    private readonly CurrentValue<CharacterSortOption> _sortOption = new(CharacterSortOption.PowerLevel);
    private readonly CurrentValue<bool> _reverseSort = new(true);
    private readonly CurrentValue<CharacterFilter> _filter = new(default);

    /// <summary>
    /// Everybody in the chosen order, until it is chosen anew, a list opens or a hero's page closes: while pages are turned, all keep it.
    /// </summary>
    private List<CharacterConfig>? _order;

    public Observable<CharacterSortOption> ObserveSortOption => _sortOption;
    public Observable<bool> ObserveReverseSort => _reverseSort;
    public Observable<CharacterFilter> ObserveFilter => _filter;
    public CharacterFilter Filter => _filter.Value;

    /// <summary>The key of a hero; those of one option compare with each other.</summary>
    public static IComparable? GetSortKey(CharacterSortOption sort, CharacterConfig character, CharacterState state) => sort switch
    {
        CharacterSortOption.PowerLevel => character.GetPowerLevel(state),
        CharacterSortOption.Rarity => character.Rarity?.Order ?? 0,
        CharacterSortOption.Level => state.Level,
        CharacterSortOption.Name => character.Name,
        _ => null,
    };

    /// <summary>Tells at once, and whenever the filter or the order changes.</summary>
    public Observable<Unit> ObserveChanges() => _filter.CombineLatest(_sortOption, _reverseSort, static (_, _, _) => Unit.Default);

    /// <summary>The unlocked heroes that pass the filter, in the chosen order. Equal ones go by name, also in reversed order.</summary>
    public IEnumerable<CharacterConfig> Arrange(IReadOnlyDictionary<CharacterConfig, CharacterState> roster)
    {
        _order ??= [.. (_reverseSort.Value ? roster.Keys.OrderByDescending(Key) : roster.Keys.OrderBy(Key))
            .ThenBy(static hero => hero.Name, StringComparer.CurrentCulture)];
        return _order.Where(hero => roster[hero].Unlocked && Filter.IsCharacterValid(hero));

        IComparable? Key(CharacterConfig hero) => GetSortKey(_sortOption.Value, hero, roster[hero]);
    }

    public Observable<CharacterSortModel> ObserveCharacterSortModel() =>
        _sortOption.CombineLatest(_reverseSort, (option, reverse) => new CharacterSortModel
        {
            SortOption = option,
            ReverseSort = reverse,
            OnSortOptionChanged = chosen =>
            {
                Choose(_sortOption, chosen);
                saveService.Save();
            },
            OnReverseSortChanged = chosen =>
            {
                Choose(_reverseSort, chosen);
                saveService.Save();
            },
        });

    public Observable<CharacterFilterModel> ObserveCharacterFilterModel() =>
        _filter.Select(filter => new CharacterFilterModel { Filter = filter, OnFilterChanged = chosen => Choose(_filter, chosen) });

    /// <summary>Whoever has grown finds their new place in the list that is shown next.</summary>
    public void SortAnew() => _order = null;

    /// <returns>False if everybody was listed.</returns>
    public bool ClearFilter()
    {
        if (Filter == default) return false;
        Choose(_filter, default);
        return true;
    }

    /// <summary>Adds to the roster's part, which was written before.</summary>
    public void GetSaveData(SaveData saveData) =>
        (saveData.Characters ??= new CharacterSaveData()).CharacterSorting = new CharacterSortSaveData
        {
            SortOption = _sortOption.Value,
            ReverseSort = _reverseSort.Value,
        };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.Characters?.CharacterSorting is { } saved)
        {
            _sortOption.Value = Enum.IsDefined(saved.SortOption) ? saved.SortOption : CharacterSortOption.PowerLevel;
            _reverseSort.Value = saved.ReverseSort;
            _order = null;
        }
        return Observable.Return(Unit.Default);
    }

    private void Choose<T>(CurrentValue<T> choice, T chosen)
    {
        _order = null;
        choice.Value = chosen;
    }
}
