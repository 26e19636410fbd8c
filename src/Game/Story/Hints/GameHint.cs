using Talvik.Roster;

namespace Talvik.Hints;

/// <summary>A short tip to read while there is nothing to do.</summary>
public sealed class GameHint
{
    public string Text = "";
    public HintContext Context;

    /// <summary>After a lost run it is only for a squad with so many of this role.</summary>
    public CharacterRole? Role;
    public int Least;
    public int Most = int.MaxValue;

    /// <summary>The hint's name, for authors.</summary>
    public string Name => Text;

    internal bool Suits(IReadOnlyCollection<CharacterConfig> squad) =>
        Role == null || (squad.Count(member => member.Role == Role) is var count && count >= Least && count <= Most);
}
