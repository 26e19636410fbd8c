using Engine.Content;
using Engine.Figures;
using Engine.Figures.Motion;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Squashes a body that is hit and throws it back a little, more for a harder blow. Heroes also jump when a great blow has been stopped, and
/// foes who never walk hop from one foot to the other with each blow of their own. The fighter's position stays.
/// </summary>
public sealed class HitRecoil : Behaviour
{
    private const float Still = 0.001f;

    /// <summary>Metres a second at which the heaviest blow throws the body back.</summary>
    [Authored] private float _push = 4.5f;

    /// <summary>Speed at which the heaviest blow squashes the body.</summary>
    [Authored] private float _squash = 6;

    /// <summary>The share of max health from which a blow counts as the heaviest.</summary>
    [Authored] private float _heaviest = 0.15f;

    /// <summary>Metres a second at which a hero leaves the floor for joy, and the speed at which the body stretches.</summary>
    [Authored] private float _jump = 7;
    [Authored] private float _stretch = 5;

    /// <summary>Metres from its position at which a foe stands who hops.</summary>
    [Authored] private float _hop = 0.3f;

    [Inject] private readonly CombatService _combatService = null!;

    private Spring _way = new(320, 20);
    private Animator? _animator;
    private Vector3 _stand;

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        if (Object.GetAbove<BaseStats>() is not { } stats) return;
        Keep(stats.OnHealthChanged.Subscribe(Feel));
        if (stats.Object.Get<Character>() != null)
            Keep(GreatBlows.ObserveStopped(_combatService).Where(_ => !stats.IsIncapacitated).Subscribe(_ => Jump(_jump)));
        else if (stats.ComponentCache.GetCachedComponent<AbilitySet>() is { } abilities)
            Keep(abilities.AbilityCastSuccess.Where(_ => stats.Object.Get<EnemyStationaryController>() is { Enabled: true }).Subscribe(_ => Hop()));
    }

    protected override void OnFrame()
    {
        _way.Advance(GameTime.Delta, _stand);
        NeedsFrames = Vector3.DistanceSquared(_way.Value, _stand) > Still * Still || GameTime.Delta == 0;
        Transform.LocalPosition = NeedsFrames ? _way.Value with { Y = MathF.Max(0, _way.Value.Y) } : _stand;
    }

    private void Hop()
    {
        _stand = new Vector3(_stand.X > 0 ? -_hop : _hop, 0, 0);
        Jump(_jump / 2);
    }

    private void Jump(float speed)
    {
        _animator?.Push(_stretch);
        _way.Push(Vector3.UnitY * speed);
        NeedsFrames = true;
    }

    private void Feel(HealthChangedEvent change)
    {
        if (change.Delta >= 0) return;
        float weight = change.Source.Crit ? 1 : Math.Clamp(-change.Delta / (change.Target.GetMaxHealth() * _heaviest), 0.3f, 1);
        _animator?.Push(-_squash * weight);
        if (change.Source.Entity is not { IsDestroyed: false } attacker || attacker == change.Target) return;
        var away = (change.Target.Transform.Position - attacker.Transform.Position).WithY(0).SafeNormalise();
        _way.Push(change.Target.Transform.DirectionToLocal(away) * _push * weight);
        NeedsFrames = true;
    }
}
