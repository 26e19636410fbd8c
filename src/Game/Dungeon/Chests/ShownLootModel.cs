namespace Talvik.Chests;

/// <summary>What came out of a chest hangs before the player, who may put it into the bag at once.</summary>
/// <param name="Choices">Takes one and leaves the others, if the player can have only one: in their order on the screen.</param>
public sealed record ShownLootModel(Action TakeClicked, List<Action> Choices);
