using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>Somebody to practise healing on, who is soon as unwell as before.</summary>
public sealed class Patient : Behaviour
{
    private const float Relapse = 5;

    private static readonly Quaternion Lying = Angles.ToRotation(new Vector3(-80, 0, 0));

    /// <summary>Of full health; 0 is for those who want to be brought back to life.</summary>
    [Authored(Min = 0, Max = 1)] private float _health = 0.5f;

    /// <summary>Lies on the floor as long as there is no life in it.</summary>
    [Authored(Required = true)] private SceneObject _body = null!;

    protected override void OnStarted()
    {
        var stats = Object.Get<BaseStats>()!;
        Keep(Observable.Timer(TimeSpan.Zero, TimeSpan.FromSeconds(Relapse)).Subscribe(_ => stats.SetHealth(stats.GetMaxHealth() * _health)));
        Keep(stats.ObserveIsDead().Subscribe(isDead => _body.Transform.LocalRotation = isDead ? Lying : Quaternion.Identity));
    }
}
