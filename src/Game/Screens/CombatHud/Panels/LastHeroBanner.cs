using Engine.Injection;
using R3;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Says over the last hero who stands that there is one more chance, and moves along with them.</summary>
public sealed class LastHeroBanner : HeadBanner
{
    private const float HalfWidth = 120;

    [Inject] private readonly LastHeroService _lastHeroService = null!;

    private Character? _hero;

    protected override void OnStarted()
    {
        base.OnStarted();
        // One blow may fell the last two, one after the other.
        Keep(_lastHeroService.ObserveLast.DelayFrame(1).Where(static hero => hero is { IsDestroyed: false, Stats.IsDead: false }).Subscribe(hero =>
        {
            _hero = hero;
            if (TryPlace(hero!.Stats, HalfWidth)) Show(inGameTime: true);
        }));
    }

    protected override void OnFrame()
    {
        if (_hero is { IsDestroyed: false }) TryPlace(_hero.Stats, HalfWidth);
    }
}
