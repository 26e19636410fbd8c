using Engine.Content;
using Engine.Objects;

namespace Talvik.Encounters;

/// <summary>Marks a door of a room scene.</summary>
public sealed class DungeonDoor : Behaviour
{
    /// <summary>The `doorId` by which the room's definition names this door.</summary>
    [Authored(Required = true)] private string _doorId = "";

    public string DoorId => _doorId;
}
