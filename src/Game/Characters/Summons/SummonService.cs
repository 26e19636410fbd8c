using Engine.Streams;
using R3;
using Talvik.Abilities;

namespace Talvik.Summons;

// STAND-IN: the collection of summons, which is saved and says which one the player has chosen
public sealed class SummonService
{
    private readonly CurrentValue<SummonAbility?> _playerSummon = new(null);

    public SummonAbility? PlayerSummon => _playerSummon.Value;
    public Observable<SummonAbility?> ObservePlayerSummon => _playerSummon;

    public void SetPlayerSummon(SummonAbility? summon) => _playerSummon.Value = summon;
}
