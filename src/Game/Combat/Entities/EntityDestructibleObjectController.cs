using Engine.Figures;
using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Shows a thing broken as long as the fighter that it belongs to is dead.</summary>
public sealed class EntityDestructibleObjectController : Behaviour
{
    private const string IsDestroyedParameter = "IsDestroyed";

    protected override void OnStarted()
    {
        if (Object.GetAbove<BaseStats>() is { } stats && Object.Get<Animator>() is { } animator)
            Keep(stats.ObserveIsDead().Subscribe(isDead => animator.States.SetBool(IsDestroyedParameter, isDead)));
        else Enabled = false;
    }
}
