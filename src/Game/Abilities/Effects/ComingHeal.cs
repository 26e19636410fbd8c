using Engine.Content;
using Engine.Objects;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Whom an ability is about to heal wear a mark until then: players see what they prevent. The marks belong to a sign, and go with it.</summary>
public sealed class ComingHeal : Behaviour
{
    [Authored(Required = true)] private SceneObject _mark = null!;

    private readonly List<(SceneObject Mark, BaseStats Friend)> _marks = [];

    protected override void OnStarted()
    {
        if (Object.GetAbove<AbilityVisualEffectSign>()?.Ability is not { } ability || !ability.OnCastModules.Exists(static module => module is AbilityHealModule)) return;
        foreach (var friend in ability.FindTargets())
            if (friend != ability.AbilitySource.Stats) _marks.Add((_mark.Copy(Object), friend));
        Follow();
    }

    protected override void OnFrame() => Follow();

    private void Follow()
    {
        foreach (var (mark, friend) in _marks)
        {
            mark.Active = friend is { IsDestroyed: false, IsDead: false };
            if (mark.Active) mark.Transform.Position = BlowMotion.FeetOf(friend);
        }
    }
}
