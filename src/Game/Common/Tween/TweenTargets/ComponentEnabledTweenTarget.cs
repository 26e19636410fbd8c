/*
 * Supplies the base class with a behaviour and the access to its enabled flag, a bool without
 * values in between.
 */
using Engine.Content;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>Whether a behaviour is enabled.</summary>
public sealed class ComponentEnabledTweenTarget : SwitchTweenTarget<Behaviour>
{
    [Authored] private Behaviour? _component;

    protected override Behaviour? Target => _component;
    protected override bool Read(Behaviour component) => component.Enabled;
    protected override void Write(Behaviour component, bool on) => component.Enabled = on;
}
