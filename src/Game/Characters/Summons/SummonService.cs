using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Streams;
using Talvik.Saves;

namespace Talvik.Summons;

/// <summary>The player's collection of summons, and the one that is taken into runs.</summary>
public sealed class SummonService : ISaveHandler
{
    [Inject] private readonly SaveService _saveService = null!;

    private readonly OrderedDictionary<SummonAbility, SummonState> _summonStates = [];
    private readonly Event<SummonAbility> _stateChanged = new();
    private readonly CurrentValue<SummonAbility?> _playerSummon = new(null);
    private readonly SummonAbilitiesDatabase _summonAbilitiesDatabase;
    private readonly List<SummonAbility> _initialUnlockedSummons;
    private readonly SummonAbility? _initialPlayerSummon;

    public SummonService(SummonAbilitiesDatabase database, List<SummonAbility> initialUnlockedSummons,
        SummonAbility? initialPlayerSummon = null)
    {
        (_summonAbilitiesDatabase, _initialUnlockedSummons, _initialPlayerSummon) = (database, initialUnlockedSummons, initialPlayerSummon);
        ResetStates();
        SetPlayerSummon(initialPlayerSummon);
    }

    /// <summary>In the order of the database.</summary>
    public IReadOnlyDictionary<SummonAbility, SummonState> AllSummonStates => _summonStates;

    /// <summary>The same map at once and after every change.</summary>
    public Observable<IReadOnlyDictionary<SummonAbility, SummonState>> ObserveAllSummonStates =>
        _stateChanged.Select(_ => AllSummonStates).Prepend(AllSummonStates);

    public bool HasAny => _summonStates.Values.Any(static state => state.Unlocked);
    public SummonAbility? PlayerSummon => _playerSummon.Value;
    public Observable<SummonAbility?> ObservePlayerSummon => _playerSummon;

    public List<SummonAbility> GetAllSummonAbilities() => [.. _summonStates.Keys];

    public SummonState GetSummonState(SummonAbility summon) => _summonStates[summon];

    public Observable<SummonState> ObserveSummonState(SummonAbility summon) =>
        _stateChanged.Follow(summon, GetSummonState);

    /// <summary>Does not save.</summary>
    public void SetPlayerSummon(SummonAbility? summon) => _playerSummon.Value = summon;

    /// <returns>False if the player has it already.</returns>
    public bool UnlockSummon(SummonAbility summon, bool updateSave)
    {
        var state = GetSummonState(summon);
        if (state.Unlocked) return false;
        SetState(summon, state with { Unlocked = true });
        if (updateSave) _saveService.Save();
        return true;
    }

    /// <summary>Saves if that is news.</summary>
    public void MarkAsSeen(SummonAbility summon)
    {
        if (!GetSummonState(summon).IsNew) return;
        SetState(summon, new SummonState(Unlocked: true, Seen: true));
        _saveService.Save();
    }

    public void MarkSummonsAsSeen(bool updateSave)
    {
        foreach (var summon in GetAllSummonAbilities())
            if (GetSummonState(summon).IsNew) SetState(summon, new SummonState(Unlocked: true, Seen: true));
        if (updateSave) _saveService.Save();
    }

    public void GetSaveData(SaveData saveData) => saveData.Summons = new SummonSaveData
    {
        CurrentSummon = PlayerSummon?.Guid ?? Guid.Empty,
        SummonStates = [.. _summonStates.Select(static entry =>
            new SummonStateSaveData { Id = entry.Key.Guid, Unlocked = entry.Value.Unlocked, Seen = entry.Value.Seen })],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        ResetStates();
        var saved = saveData?.Summons;
        foreach (var record in saved?.SummonStates ?? [])
            if (record != null && _summonAbilitiesDatabase.GetValue(record.Id) is { } summon)
                SetState(summon, new SummonState(record.Unlocked, record.Seen));
        SetPlayerSummon(saved == null ? _initialPlayerSummon : _summonAbilitiesDatabase.GetValue(saved.CurrentSummon));
        return Observable.Return(Unit.Default);
    }

    private void ResetStates()
    {
        foreach (var summon in _summonAbilitiesDatabase.GetAllContents()) _summonStates[summon] = SummonState.Default;
        foreach (var summon in _initialUnlockedSummons) UnlockSummon(summon, updateSave: false);
        MarkSummonsAsSeen(updateSave: false);
    }

    private void SetState(SummonAbility summon, SummonState state)
    {
        _summonStates[summon] = state;
        _stateChanged.Publish(summon);
    }
}
