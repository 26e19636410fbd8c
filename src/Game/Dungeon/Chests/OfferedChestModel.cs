using Engine.Objects;

namespace Talvik.Chests;

/// <summary>A chest that the player may open before the squad gets there.</summary>
public sealed record OfferedChestModel(Transform Place, Action OpenClicked);
