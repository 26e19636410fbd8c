namespace Talvik.Roster;

/// <summary>One of the stars that show a rank.</summary>
public sealed class RankPipModel
{
    public bool Active;
}
