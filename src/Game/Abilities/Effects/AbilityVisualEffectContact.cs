using Engine.Injection;
using Engine.Physics;
using Talvik.Cutscenes;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Applies an ability to the fighters that it touches. It stops in cutscenes, and other showtimes hold it up.</summary>
public abstract class AbilityVisualEffectContact : AbilityVisualEffect, IContactListener
{
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;

    private bool _hadShowtime;

    private protected bool IsHalted => _cutsceneService.IsCutsceneActive;

    /// <summary>Another ability's showtime runs. An effect whose own ability has had a showtime is never held up.</summary>
    private protected bool IsHeldUp
    {
        get
        {
            var shown = _combatService.ShowTimeInstance.Ability;
            if (shown != null && shown == Ability) _hadShowtime = true;
            return shown != null && !_hadShowtime;
        }
    }

    void IContactListener.OnEntered(Collider other)
    {
        if (AbilitySource is not { IsDestroyed: false } source || other.Object == source.Object || other.IsTrigger) return;
        if (Ability is { IsDestroyed: false } ability) OnContact(ability, other);
    }

    void IContactListener.OnLeft(Collider other)
    {
    }

    /// <param name="other">A solid collider that is not the caster's.</param>
    private protected abstract void OnContact(Ability ability, Collider other);
}
