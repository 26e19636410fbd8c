using Engine.Content;
using Engine.Values;

namespace Talvik.Squad;

/// <summary>A marker on the ground, and the hero who stands on it.</summary>
public sealed class FormationSlotModel
{
    /// <summary>Where the marker lies in its parent. The height is ignored.</summary>
    public Vector3 Offset;

    /// <summary>The hero's figure; none for an empty slot.</summary>
    public Template? CharacterPrefab;

    /// <summary>The marker's colour while a hero stands on it.</summary>
    public Colour Colour;
}
