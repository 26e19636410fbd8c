namespace Engine.Figures.Store;

/// <summary>What someone wants to have built.</summary>
/// <param name="Detail">Factor on all segment counts.</param>
/// <param name="TowardsSun">The sun whose light a room keeps in its vertices. Figures have none: they move.</param>
public readonly record struct FigureRequest(string Name, float Detail, Vector3? TowardsSun)
{
    public bool IsRoom => TowardsSun != null;
}
