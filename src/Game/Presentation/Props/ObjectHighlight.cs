using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;

namespace Talvik.Presentation.Props;

/// <summary>While it is enabled, a copy of a prop lies over the prop in a material that makes it stand out.</summary>
public sealed class ObjectHighlight : Behaviour
{
    [Authored] private SceneObject? _objectToCopy;
    [Authored(Required = true)] private Material _material = null!;

    private SceneObject? _instance;

    protected override void OnEnabled()
    {
        if (_objectToCopy == null) return;
        _instance = _objectToCopy.Copy(_objectToCopy.Transform.Position, _objectToCopy.Transform.Rotation, _objectToCopy);
        foreach (var model in _instance.GetAllBelow<Model>(withInactive: true)) model.Material = _material;
        foreach (var collider in _instance.GetAllBelow<Collider>(withInactive: true)) collider.Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (_instance is { IsDestroyed: false }) _instance.Destroy();
        _instance = null;
    }
}
