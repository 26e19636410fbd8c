using Engine.Injection;
using Engine.Physics;
using Talvik.Cutscenes;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>Carries an ability to those whom it touches. It waits while a cutscene runs, and the showtime of another ability holds it up.</summary>
public abstract class AbilityVisualEffectContact : AbilityVisualEffect, IContactListener
{
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;

    private bool _hadShowtime;

    private protected bool IsHalted => _cutsceneService.IsCutsceneActive;

    /// <summary>One that had a showtime of its own is not held up by later ones.</summary>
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
        if (AbilitySource is { IsDestroyed: false } source && other.Object != source.Object && !other.IsTrigger && Ability is { IsDestroyed: false } ability) OnContact(ability, other);
    }

    void IContactListener.OnLeft(Collider other)
    {
    }

    /// <param name="other">Not its own caster.</param>
    private protected abstract void OnContact(Ability ability, Collider other);
}
