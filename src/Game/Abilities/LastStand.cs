using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great bosses do not fall to a plain blow. With next to nothing left they stand wide open and wait for a card: the end of a long fight belongs to the
/// player. Whoever lets that moment pass has the squad end it.
/// </summary>
public sealed class LastStand : Behaviour
{
    /// <summary>The share of its full health that only a card takes.</summary>
    private const float Rest = 0.03f;

    /// <summary>Seconds for which it waits.</summary>
    private const float Patience = 9;

    private BaseStats _owner = null!;
    private double? _begun;

    protected override void OnStarted()
    {
        _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;
        _owner.LeftToCards = Rest;
    }

    protected override void OnFrame()
    {
        if (_begun != null)
        {
            if (GameTime.Seconds > _begun + Patience) _owner.LeftToCards = 0;
            return;
        }
        if (_owner.IsDead || _owner.HealthShare > Rest + 0.001f || Storm.Of(_owner) is { IsOver: false }) return;
        _begun = GameTime.Seconds;
        (GreatBlows.Of(_owner).FirstOrDefault()?.ChargeModule as AbilityGreatBlowChargeModule)?.Tire();
    }
}
