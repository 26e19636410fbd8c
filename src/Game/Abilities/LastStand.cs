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

    /// <summary>Seconds for which it waits. In its storm it cannot stand open, and waits until each of the storm's blows could have been answered.</summary>
    private const float Patience = 9, PatienceInStorm = 20;

    private BaseStats _owner = null!;
    private float _waited;
    private bool _isOpen;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted() => _owner.LeftToCards = Rest;

    protected override void OnFrame()
    {
        if (_owner.IsDead || _owner.HealthShare > Rest + 0.001f) return;
        _waited += GameTime.Delta;
        if (!_isOpen && Storm.Of(_owner) is not { IsOver: false })
        {
            (_isOpen, _waited) = (true, 0);
            GreatBlows.Tire(_owner);
        }
        if (_waited > (_isOpen ? Patience : PatienceInStorm)) _owner.LeftToCards = 0;
    }
}
