namespace Talvik.Summons;

// STAND-IN: whether the player has a summon
public record struct SummonState(bool Unlocked, bool Seen);
