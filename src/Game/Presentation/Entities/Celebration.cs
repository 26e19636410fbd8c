using Engine.Animation;
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Makes a winner turn to the player and jump for joy, or hang their head.</summary>
public sealed class Celebration : Behaviour
{
    private static readonly int Joy = NameHash.Of("Victory"), Gloom = NameHash.Of("Fail"), End = NameHash.Of("Idle");

    /// <summary>The shortest and longest delay after the last blow, in seconds.</summary>
    [Authored] private Vector2 _delay = new(0.1f, 0.35f);

    /// <summary>For one jump, and for several.</summary>
    [Authored] private float _shortSeconds = 0.72f, _seconds = 1.8f;
    [Authored] private AudioDefinition? _cheer;
    [Authored] private AbilityVisualEffect? _effect;

    private double _busyUntil;

    /// <summary>Whoever jumps already does not begin anew.</summary>
    /// <param name="hold">Told for how many seconds the winner stays.</param>
    public Task Celebrate(bool atLength, Action<float> hold) => Show(Joy, atLength ? _seconds : _shortSeconds, hold);

    /// <param name="hold">The same.</param>
    public Task Mope(Action<float> hold) => Show(Gloom, _seconds, hold);

    private async Task Show(int mood, float seconds, Action<float> hold)
    {
        if (Object.GetAbove<BaseStats>() is not { } stats || GameTime.Seconds < _busyUntil) return;
        float delay = GameRandom.Between(_delay.X, _delay.Y);
        _busyUntil = GameTime.Seconds + delay + seconds;
        hold(delay + seconds); // who walked on meanwhile would jump in somebody else's place
        await Wait.Seconds(delay);
        if (IsDestroyed || stats.IsDead) return;
        var body = stats.ComponentCache.GetCachedComponent<EntityAnimationsHandler>();
        body?.SetTrigger(mood);
        if (mood == Joy)
        {
            _cheer?.CreateSourceAndPlay(Transform);
            _effect?.Copy(Transform.Position, Quaternion.Identity).SetupVFX();
        }
        var turn = Object.Get<StageTurn>();
        turn?.FacesPlayer = true;
        await Wait.Seconds(seconds);
        turn?.FacesPlayer = false;
        if (!IsDestroyed) body?.SetTrigger(End);
    }
}
