using Talvik.Roster;

namespace Talvik.Squad;

/// <summary>An exchange that would help a squad.</summary>
public sealed record SquadSwap(CharacterConfig Leaves, CharacterConfig Comes);
