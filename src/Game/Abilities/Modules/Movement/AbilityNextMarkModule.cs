using Engine.Content;
using Engine.Loop;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Leads the caster, who otherwise stays in place, to the next mark of a stage. Whoever fights it has to follow.</summary>
public sealed class AbilityNextMarkModule : AbilityModule
{
    /// <summary>The marks, which take turns, in metres from where the caster stood at first and as it looked from there.</summary>
    [Authored] private Vector3[] _marks = [];

    /// <summary>Metres a second.</summary>
    [Authored] private float _speed = 3;

    /// <summary>Seconds after which the caster stays where it has come to.</summary>
    [Authored] private float _longest = 2;

    private Vector3[] _places = [];
    private int _next;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _places = [.. _marks.Select(AbilitySource.Transform.ToWorld)];
    }

    public override void Activate(BaseStats[] targets)
    {
        if (_places.Length == 0 || AbilitySource.Object.Get<CharacterMovement>() is not { } movement) return;
        if (Slide.FindFloor(_places[_next++ % _places.Length]) is { } place) Walk(movement, place).Detach();
    }

    private async Task Walk(CharacterMovement movement, Vector3 place)
    {
        var work = Begin();
        var speed = Caster.AddStatModifier(Stat.MoveSpeed, _speed, isMultiplier: false, modifyBase: false);
        await Stroll.To(place, movement, _longest, () => work.IsCancelled);
        Caster.RemoveStatModifier(Stat.MoveSpeed, speed);
        work.End();
    }
}
