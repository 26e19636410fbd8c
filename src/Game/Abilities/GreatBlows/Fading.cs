using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Fights last about as long for every squad: after a while foes wear out, the longer the more. Plain blows take that on top of their own, so that
/// players see who did it.
/// </summary>
public sealed class Fading : Behaviour
{
    /// <summary>Seconds of fighting after which it begins.</summary>
    private const float Stamina = 20;

    /// <summary>
    /// The share of full health by which each second from then on costs more than the one before: of those who lead a fight, and of others, who
    /// come in numbers.
    /// </summary>
    private const float Leads = 0.0015f, Follows = 0.003f;

    /// <summary>The share of full health that a single blow takes on top at most.</summary>
    private const float AtOnce = 0.04f;

    /// <summary>The share of its health at which a mini-boss gets its second wind: what is new from then on is to be played, not only seen.</summary>
    private const float SecondWind = 0.5f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _owner = null!;
    private float _fought;
    private bool _hasSecondWind;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnFrame()
    {
        if (_owner.IsDead || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _fought += GameTime.Delta;
        if (!_hasSecondWind && _owner.HealthShare <= SecondWind && EnemyConfig.Of(_owner) is { IsMiniBoss: true })
            (_hasSecondWind, _fought) = (true, MathF.Min(_fought, Stamina));
        if (_fought > Stamina) WearOut();
    }

    /// <summary>Not while it has yet to show what players were told of it, nor once it is as good as beaten.</summary>
    private void WearOut()
    {
        if (_owner.IsThing || _owner.IsHeld || _owner.Shield > 0 || _owner.HealthShare < Tiredness.AsGoodAsBeaten || _owner.OwesPart) return;
        float share = (EnemyConfig.Of(_owner) is { LeadsFight: true } ? Leads : Follows) * (_fought - Stamina) * GameTime.Delta;
        _owner.Wear = MathF.Min(_owner.Wear + share, AtOnce);
    }
}
