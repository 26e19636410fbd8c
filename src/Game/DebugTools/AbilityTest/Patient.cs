using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Characters.Stats;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>Somebody to practise healing on, who is soon as unwell as before.</summary>
public sealed class Patient : Behaviour
{
    private const float Relapse = 5;

    /// <summary>Of full health; 0 is for those who want to be brought back to life.</summary>
    [Authored(Min = 0, Max = 1)] private float _health = 0.5f;

    protected override void OnStarted()
    {
        var stats = Object.Get<BaseStats>()!;
        Keep(Observable.Timer(TimeSpan.Zero, TimeSpan.FromSeconds(Relapse)).Subscribe(_ => stats.SetHealth(stats.GetMaxHealth() * _health)));
    }
}
