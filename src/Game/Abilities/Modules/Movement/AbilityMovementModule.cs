using Engine.Content;
using Engine.Loop;
using Engine.Navigation;
using Engine.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A dash or a leap of the caster. It ends early at a wall, another body or the edge of the floor.</summary>
public sealed class AbilityMovementModule : AbilityModule
{
    private const float ZeroSquared = 9.99999944e-11f;

    /// <summary>The move, in metres in the caster's space.</summary>
    [Authored] private Vector3 _movementAmount;

    /// <summary>Seconds before the move.</summary>
    [Authored] private float _movementDelay;

    /// <summary>Seconds that the move takes; 0 puts the caster there at once.</summary>
    [Authored] private float _movementDuration = 1;

    /// <summary>A caster who stands still and is not steered does not move.</summary>
    [Authored] private bool _skipIfStationary;

    /// <summary>Moves where the player steers instead, if the player does.</summary>
    [Authored] private bool _useExternalInput;

    /// <summary>Metres for a full deflection of that input.</summary>
    [Authored] private float _inputFactor = 1;

    public override void Activate(BaseStats[] targets) => After(_movementDelay, Launch);

    private void Launch()
    {
        var owner = AbilitySource.Object;
        var input = AbilitySource.WorldInput;
        bool isSteered = input.LengthSquared() >= ZeroSquared;
        if (_skipIfStationary && !isSteered && owner.Get<Walker>()?.Velocity == Vector3.Zero) return;
        var end = _useExternalInput && isSteered
            ? owner.Transform.Position + input * _inputFactor : owner.Transform.ToWorld(_movementAmount);
        if (_movementDuration > 0) Dash(owner, end).Detach();
        else Slide.JumpTo(owner, end);
    }

    private async Task Dash(SceneObject owner, Vector3 end)
    {
        var work = Begin();
        var start = owner.Transform.Position;
        for (float time = 0; time < _movementDuration;)
        {
            await Wait.NextFrame();
            if (work.IsCancelled) return;
            time += GameTime.Delta;
            if (!Slide.MoveTo(owner, Vector3.Lerp(start, end, MathF.Min(1, time / _movementDuration)))) break;
        }
        work.End();
    }
}
