using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Hides parts of a fighter for good when they fall.</summary>
public sealed class DisableObjectsOnDeath : Behaviour
{
    [Authored] private SceneObject[] _objects = [];

    protected override void OnStarted() => Keep(Object.Get<BaseStats>()!.ObserveIsDead().Subscribe(isDead =>
    {
        if (!isDead) return;
        foreach (var part in _objects) part.Active = false;
    }));
}
