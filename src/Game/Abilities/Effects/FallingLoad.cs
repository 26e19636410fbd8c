using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Entities;
using Talvik.Presentation.Entities;

namespace Talvik.Abilities;

/// <summary>
/// What is about to bury a hero. It hangs over them and grows, so that players see what its shadow means. That goes along with them and fills like
/// any ring, and when it is full the load comes down on them.
/// </summary>
public sealed class FallingLoad : Behaviour
{
    /// <summary>Metres from which it falls, and the seconds that it takes.</summary>
    private const float Height = 2.4f, Falls = 0.3f;

    /// <summary>How large it is at first.</summary>
    private const float Smallest = 0.3f;

    /// <summary>Seconds in which the dust of its landing settles.</summary>
    private const float Settles = 1.2f;

    private const string _gradientFill = "_GradientFill";

    [Authored(Required = true)] private GroundSign _shadow = null!;
    [Authored(Required = true)] private SceneObject _load = null!, _landing = null!;

    private Character _below = null!;
    private float _seconds, _left;
    private Vector3 _size;

    /// <param name="below">On whom it falls.</param>
    /// <param name="seconds">Until it has come down.</param>
    internal void Begin(Character below, float seconds)
    {
        (_below, _seconds, _left) = (below, seconds, seconds);
        _size = _load.Transform.LocalScale;
        _shadow.IsHunting = _load.Active = true;
        Follow();
    }

    protected override void OnFrame()
    {
        if (_landing.Active) return;
        _left -= GameTime.Delta;
        if (_left <= 0) Land();
        else if (_below is { IsDestroyed: false, Stats.IsDead: false }) Follow();
        else Object.Destroy();
    }

    private void Follow()
    {
        Transform.Position = BlowMotion.FeetOf(_below.Stats);
        _shadow.Material.SetFloat(_gradientFill, 1 - _left / _seconds);
        float fallen = MathF.Max(0, 1 - _left / Falls);
        _load.Transform.LocalScale = _size * float.Lerp(Smallest, 1, MathF.Min(1, (_seconds - _left) / (_seconds - Falls)));
        _load.Transform.LocalPosition = new Vector3(0, Height * (1 - fallen * fallen), 0);
    }

    private void Land()
    {
        _shadow.Object.Active = _load.Active = false;
        _landing.Active = true;
        Object.Destroy(Settles);
    }
}
