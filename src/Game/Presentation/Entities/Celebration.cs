using Engine.Animation;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Makes the winners of a fight turn to the player and jump for joy, one after the other.</summary>
public sealed class Celebration : Behaviour
{
    private static readonly int Begin = NameHash.Of("Victory"), End = NameHash.Of("Idle");

    /// <summary>The shortest and longest delay after the last blow, in seconds.</summary>
    [Authored] private Vector2 _delay = new(0.3f, 0.55f);
    [Authored] private float _seconds = 1.8f;
    [Authored] private AudioDefinition? _cheer;
    [Authored] private AbilityVisualEffect? _effect;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats? _stats;

    protected override void OnStarted()
    {
        _stats = Object.GetAbove<BaseStats>();
        if (_stats == null) return;
        var won = _stats.IsPlayer()
            ? _encounterService.ObserveEventComplete.Select(complete => complete && _encounterService.CurrentEncounterValue?.Event != null)
            : _partyService.ObservePlayerCharactersDead;
        Keep(won.DistinctUntilChanged().Skip(1).Where(static won => won).Subscribe(_ => Celebrate(_stats).Detach()));
    }

    private async Task Celebrate(BaseStats stats)
    {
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
}
