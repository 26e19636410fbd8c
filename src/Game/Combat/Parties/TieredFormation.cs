namespace Talvik.Parties;

/// <summary>Rows behind the party's place, each centred on its way ahead.</summary>
/// <param name="tierSeparation">From row to row.</param>
/// <param name="tiers">The last one serves all rows behind it too.</param>
/// <param name="center">The party's place is the middle of the shape, not its front.</param>
/// <param name="firstTierOffset">From the party's place to the first row.</param>
public sealed class TieredFormation(float tierSeparation, TierDefinition[] tiers, bool center = false, float firstTierOffset = 0)
    : IFormation
{
    private const float Spacing = 2.1f;

    /// <summary>Two in front, three in each row behind them.</summary>
    public static TieredFormation InRows(float frontSpacing = Spacing) => new(Spacing, [new(frontSpacing, 2), new(Spacing, 3)]);

    public static TieredFormation SingleFile() => new(Spacing, [new(Spacing, 1)]);

    public Vector3 GetOffset(int memberIndex, int nMembers)
    {
        var (row, place, places) = Find(memberIndex, nMembers);
        float x = Tier(row).Separation * (place - (places - 1) * 0.5f);
        float z = -firstTierOffset - tierSeparation * row;
        if (center) z += tierSeparation * Find(nMembers - 1, nMembers).Row * 0.5f;
        return new Vector3(x, 0, z);
    }

    private (int Row, int Place, int Places) Find(int memberIndex, int nMembers)
    {
        int row = 0, start = 0;
        while (memberIndex >= start + Tier(row).NumCharacters) start += Tier(row++).NumCharacters;
        return (row, memberIndex - start, Math.Min(nMembers - start, Tier(row).NumCharacters));
    }

    private TierDefinition Tier(int row) => tiers[Math.Min(row, tiers.Length - 1)];
}

/// <param name="Separation">From one to the next.</param>
/// <param name="NumCharacters">How many the row takes.</param>
public sealed record TierDefinition(float Separation, int NumCharacters);
