using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>A dummy for heals. Its health is set back every few seconds.</summary>
public sealed class Patient : Behaviour
{
    private const float Relapse = 5;

    private static readonly Quaternion Lying = Angles.ToRotation(new Vector3(-80, 0, 0));

    /// <summary>Health as a share of max health; 0 makes a dead patient for revivals.</summary>
    [Authored(Min = 0, Max = 1)] private float _health = 0.5f;

    /// <summary>The body, which lies on the floor while the patient is dead.</summary>
    [Authored(Required = true)] private SceneObject _body = null!;

    protected override void OnStarted()
    {
        var stats = Object.Get<BaseStats>()!;
        Keep(Observable.Timer(TimeSpan.Zero, TimeSpan.FromSeconds(Relapse))
            .Subscribe(_ => stats.SetHealth(stats.GetMaxHealth() * _health)));
        Keep(stats.ObserveIsDead().Subscribe(isDead => _body.Transform.LocalRotation = isDead ? Lying : Quaternion.Identity));
    }
}
