using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;

namespace Talvik.UI;

/// <summary>Lets a control that has no surface of its own answer the pointer by its size, and perhaps tell its name.</summary>
public sealed class HoverPop : Behaviour
{
    /// <summary>The size under the pointer.</summary>
    [Authored] private float _scale = 1.1f;

    /// <summary>Seen only under the pointer.</summary>
    [Authored] private SceneObject? _name;

    private Control? _control;

    protected override void OnCreated() => _control = Object.Get<Control>();

    protected override void OnFrame()
    {
        _name?.Active = _control?.IsHovered == true;
        float now = Transform.LocalScale.X, goal = _control is { IsHovered: true, IsDown: false, IsUsable: true } ? _scale : 1;
        if (now == goal) return;
        float step = MathF.Abs(_scale - 1) * GameTime.RealDelta / 0.08f;
        float next = MathF.Abs(goal - now) <= step ? goal : now + MathF.CopySign(step, goal - now);
        Transform.LocalScale = new Vector3(next, next, 1);
    }
}
