/*
 * Supplies the object and its active flag to the base class, which writes false up to and
 * including half the way and true beyond it.
 */
using Engine.Content;
using Engine.Objects;

namespace Talvik.Common.Tween;

/// <summary>Switches an object's active flag.</summary>
public sealed class SceneObjectActiveTweenTarget : SwitchTweenTarget<SceneObject>
{
    [Authored] private SceneObject? _sceneObject;

    protected override SceneObject? Target => _sceneObject;
    protected override bool Read(SceneObject sceneObject) => sceneObject.Active;
    protected override void Write(SceneObject sceneObject, bool on) => sceneObject.Active = on;
}
