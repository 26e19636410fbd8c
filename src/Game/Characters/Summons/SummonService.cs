using Engine.Streams;
using R3;
using Talvik.Abilities;

namespace Talvik.Summons;

// STAND-IN: the collection of summons, which is saved and says which one the player has chosen
public sealed class SummonService
{
    private readonly CurrentValue<SummonAbility?> _playerSummon = new(null);

    private readonly Dictionary<SummonAbility, SummonState> _summonStates = [];

    public IReadOnlyDictionary<SummonAbility, SummonState> AllSummonStates => _summonStates;

    public bool UnlockSummon(SummonAbility summon, bool updateSave) => _summonStates.TryAdd(summon, new SummonState { Unlocked = true });

    public SummonState GetSummonState(SummonAbility summon) => _summonStates.GetValueOrDefault(summon);
    public List<SummonAbility> GetAllSummonAbilities() => [.. _summonStates.Keys];
    public Observable<IReadOnlyDictionary<SummonAbility, SummonState>> ObserveAllSummonStates => Observable.Return(AllSummonStates);

    public void MarkSummonsAsSeen(bool updateSave)
    {
    }

    public SummonAbility? PlayerSummon => _playerSummon.Value;
    public Observable<SummonAbility?> ObservePlayerSummon => _playerSummon;

    public void SetPlayerSummon(SummonAbility? summon) => _playerSummon.Value = summon;
}
