using Talvik.Roster;

namespace Talvik.Squad;

/// <summary>An exchange that would help a squad.</summary>
/// <param name="Reason">Says why in a few words.</param>
public sealed record SquadSwap(CharacterConfig Leaves, CharacterConfig Comes, string Reason)
{
    /// <returns>The squad after it.</returns>
    public List<CharacterConfig> Apply(List<CharacterConfig> squad) => squad.ConvertAll(member => member == Leaves ? Comes : member);
}
