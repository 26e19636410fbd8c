namespace Talvik.Chests;

/// <summary>What came out of a chest hangs before the player, who may put it into the bag at once.</summary>
/// <param name="Choices">What else there is, if the player can have only one of it.</param>
public sealed record ShownLootModel(Action TakeClicked, List<FindModel> Choices);

/// <param name="TakeClicked">Takes it and leaves the others.</param>
public sealed record FindModel(Find Find, Action TakeClicked);
