using Engine.Objects;

namespace Talvik.Encounters;

/// <summary>Gives its object an identity of its own.</summary>
public sealed class Encounter : Behaviour
{
    private Guid _id;

    public Guid ID => _id;

    protected override void OnCreated() => _id = Guid.NewGuid();
}
