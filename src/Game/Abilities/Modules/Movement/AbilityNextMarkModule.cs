using Engine.Content;
using Engine.Loop;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Leads the caster, who otherwise stays in place, to the next mark of a stage. Whoever fights it has to follow.</summary>
public sealed class AbilityNextMarkModule : AbilityModule
{
    private const float Close = 0.3f;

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
        Caster.ModifyStats(Stat.MoveSpeed, _speed, isMultiplier: false, modifyBase: false, _longest);
        for (float time = 0; time < _longest && Vector3.Distance(movement.Transform.Position, place) > Close; time += GameTime.Delta)
        {
            movement.NavigateTo(place, rotateToFaceDirection: false);
            await Wait.NextFrame();
            if (work.IsCancelled) return;
        }
        movement.CancelNavigation();
        work.End();
    }
}
