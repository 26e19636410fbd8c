using Engine.Content;
using Engine.Figures;
using Engine.Figures.Motion;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Maths;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Squashes a body that is hit and throws it back a little, more for a harder blow. The fighter's position stays.</summary>
public sealed class HitRecoil : Behaviour
{
    private const float Still = 0.001f;

    /// <summary>Metres a second at which the heaviest blow throws the body back.</summary>
    [Authored] private float _push = 4.5f;

    /// <summary>Speed at which the heaviest blow squashes the body.</summary>
    [Authored] private float _squash = 6;

    /// <summary>The share of max health from which a blow counts as the heaviest.</summary>
    [Authored] private float _heaviest = 0.15f;

    private Spring _way = new(320, 20);
    private Animator? _animator;

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        if (Object.GetAbove<BaseStats>() is { } stats) Keep(stats.OnHealthChanged.Subscribe(Feel));
    }

    protected override void OnFrame()
    {
        _way.Advance(GameTime.Delta);
        NeedsFrames = _way.Value.LengthSquared() > Still * Still || GameTime.Delta == 0;
        Transform.LocalPosition = NeedsFrames ? _way.Value : Vector3.Zero;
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
