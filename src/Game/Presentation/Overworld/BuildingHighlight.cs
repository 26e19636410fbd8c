using Engine.Content;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Presentation.Overworld;

/// <summary>Lets a building swell and glow while the pointer is over it.</summary>
public sealed class BuildingHighlight : Behaviour
{
    /// <summary>What swells: an object at the foot of the building, with its model on or below it.</summary>
    [Authored(Required = true)] private Transform _body = null!;

    /// <summary>The building's size under the pointer.</summary>
    [Authored] private float _scale = 1.035f;

    /// <summary>Seconds to swell or shrink.</summary>
    [Authored(Min = 0.01)] private float _duration = 0.1f;

    private float _share;

    public bool IsLit { get; set; }

    protected override void OnFrame()
    {
        float share = Math.Clamp(_share + (IsLit ? 1 : -1) * GameTime.RealDelta / _duration, 0, 1);
        if (share == _share) return;
        _share = share;
        _body.LocalScale = new Vector3(float.Lerp(1, _scale, share * (2 - share)));
    }
}
