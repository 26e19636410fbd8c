using Engine.Content;
using Engine.Objects;
using Engine.Physics;
using Engine.Streams;
using R3;

namespace Talvik.Common.Objects;

/// <summary>Tells who enters and leaves the trigger volumes of its object.</summary>
public sealed class CollisionsProvider : Behaviour, IContactListener
{
    /// <summary>Contacts with objects on these layers are not reported.</summary>
    [Authored] private LayerMask _layersToIgnore;

    private readonly Event<(SceneObject Other, bool Entered)> _onCollision = new();

    public Observable<(SceneObject Other, bool Entered)> OnCollision => _onCollision;

    public void SetLayersToIgnore(LayerMask layers) => _layersToIgnore = layers;

    public void OnEntered(Collider other) => Tell(other.Object, true);
    public void OnLeft(Collider other) => Tell(other.Object, false);

    private void Tell(SceneObject other, bool entered)
    {
        if (!_layersToIgnore.Contains(other.Layer)) _onCollision.Publish((other, entered));
    }
}
