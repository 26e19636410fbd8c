using Engine.Animation;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Makes a winner turn to the player and jump for joy. Foes do so by themselves; a party is told to, for it has to wait.</summary>
public sealed class Celebration : Behaviour
{
    private static readonly int Begin = NameHash.Of("Victory"), End = NameHash.Of("Idle");

    /// <summary>The shortest and longest delay after the last blow, in seconds.</summary>
    [Authored] private Vector2 _delay = new(0.3f, 0.55f);
    [Authored] private float _seconds = 1.8f;
    [Authored] private AudioDefinition? _cheer;
    [Authored] private AbilityVisualEffect? _effect;

    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats? _stats;

    /// <summary>Whoever celebrates stands still meanwhile.</summary>
    public async Task Celebrate()
    {
        if (_stats is not { } stats) return;
        await Wait.Seconds(GameRandom.Between(_delay.X, _delay.Y));
        if (IsDestroyed || stats.IsDead) return;
        var body = stats.ComponentCache.GetCachedComponent<EntityAnimationsHandler>();
        stats.ComponentCache.GetCachedComponent<CharacterMovement>()?.LockMovement(_seconds);
        body?.SetTrigger(Begin);
        _cheer?.CreateSourceAndPlay(Transform);
        _effect?.Copy(Transform.Position, Quaternion.Identity).SetupVFX();
        var turn = Object.Get<StageTurn>();
        turn?.FacesPlayer = true;
        await Wait.Seconds(_seconds);
        turn?.FacesPlayer = false;
        if (!IsDestroyed) body?.SetTrigger(End);
    }

    protected override void OnStarted()
    {
        _stats = Object.GetAbove<BaseStats>();
        if (_stats?.IsPlayer() == false)
            Keep(_partyService.ObservePlayerCharactersDead.Skip(1).Where(static lost => lost).Subscribe(_ => Celebrate().Detach()));
    }
}
