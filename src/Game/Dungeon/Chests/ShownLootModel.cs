namespace Talvik.Chests;

/// <summary>What came out of a chest hangs before the player, who may put it into the bag at once.</summary>
public sealed record ShownLootModel(Action TakeClicked);
