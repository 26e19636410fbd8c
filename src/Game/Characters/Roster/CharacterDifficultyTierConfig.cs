using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.Roster;

/// <summary>Tells how hard a fight looks, and how well a squad suits a realm.</summary>
public sealed class CharacterDifficultyTierConfig : Asset
{
    /// <summary>From the easiest to the hardest.</summary>
    [Authored] private CharacterDifficultyTier[] _characterDifficultyTiers = [];
    [Authored] private Colour _playerHealthColour = Colour.White;

    /// <summary>From the worst to the best.</summary>
    [Authored] private SquadEfficiencyRating[] _squadEfficiencyRatings = [];

    /// <summary>Rating points for the squad's power lead over the foes, from the smallest lead to the largest.</summary>
    [Authored] private PowerLevelValue[] _powerLevelValues = [];

    /// <summary>Rating points for the squad's mixture of roles.</summary>
    [Authored] private RoleValue[] _roleValues = [];

    /// <summary>Rating points for each member, by how their clique fares against the foes.</summary>
    [Authored] private int _strongTypeValue;
    [Authored] private int _neutralTypeValue;
    [Authored] private int _weakTypeValue;

    public Colour PlayerHealthColour => _playerHealthColour;
    public IReadOnlyList<SquadEfficiencyRating> SquadEfficiencyRatings => _squadEfficiencyRatings;

    /// <summary>The leads over foes of this power at which a rating can change, in rising order.</summary>
    public int[] PowerStepsOver(int enemyPowerLevel) => Array.ConvertAll(_powerLevelValues, entry => entry.LeadOver(enemyPowerLevel));

    /// <summary>The first tier that the foes do not reach; an empty one when they are beyond all.</summary>
    public CharacterDifficultyTier GetDifficultyTier(int playerPartyLevel, int enemyLevel)
    {
        float ratio = enemyLevel == 0 ? 0 : (float)enemyLevel / playerPartyLevel;
        return Array.Find(_characterDifficultyTiers, tier => !tier.IsReached(ratio, enemyLevel - playerPartyLevel));
    }

    /// <summary>Whether the fight belongs to the first tier.</summary>
    public bool IsEasy(int playerPartyLevel, int enemyLevel) =>
        _characterDifficultyTiers is [{ TierName: var easiest }, ..] && GetDifficultyTier(playerPartyLevel, enemyLevel).TierName == easiest;

    /// <returns>Also a role that the squad has too many of.</returns>
    public (SquadEfficiencyRating Rating, CharacterRole? RoleWarning) GetSquadEfficiencyRating(
        IReadOnlyCollection<CharacterConfig> squad, int squadPowerLevel, int enemyPowerLevel, FoeCliques foes)
    {
        int total = Array.FindLast(_powerLevelValues, entry => entry.LeadOver(enemyPowerLevel) <= squadPowerLevel - enemyPowerLevel).Value;
        CharacterRole? warning = null;
        foreach (var entry in _roleValues)
        {
            int count = squad.Count(member => member.Role == entry.Role);
            total += entry.QuantityValues[Math.Min(count, entry.QuantityValues.Length - 1)];
            if (count >= entry.WarningQuantity) warning = entry.Role;
        }
        total += squad.Sum(member => foes.ModifierOf(member.StatsConfig?.Type) switch
        {
            > 1 => _strongTypeValue,
            < 1 => _weakTypeValue,
            _ => _neutralTypeValue,
        });
        return (Array.FindLast(_squadEfficiencyRatings, rating => rating.Value <= total), warning);
    }

    /// <summary>A role without which the squad is rated lower, and that nobody in it has.</summary>
    public CharacterRole? GetMissingRole(IReadOnlyCollection<CharacterConfig> squad)
    {
        foreach (var entry in _roleValues)
        {
            if (entry.QuantityValues is [var none, var one, ..] && none < one && squad.All(member => member.Role != entry.Role))
                return entry.Role;
        }
        return null;
    }
}

public struct CharacterDifficultyTier
{
    /// <summary>The lead of the foes from which the fight belongs to a harder tier, and their power as a share of the squad's.</summary>
    public int AbsoluteLevelDifference;
    public float RelativeLevelDifference;

    /// <summary>Meeting one of the two conditions is enough.</summary>
    public bool OrConditions;
    public Colour TierColour;

    /// <summary>Of the foes' health bars, where the tier's own colour could be taken for that of a hero.</summary>
    public Colour? HealthColour;

    public string? TierName;
    public Sprite? TierIcon;

    internal readonly bool IsReached(float ratio, int difference)
    {
        var (relative, absolute) = (ratio >= RelativeLevelDifference, difference >= AbsoluteLevelDifference);
        return OrConditions ? relative || absolute : relative && absolute;
    }
}

public struct SquadEfficiencyRating
{
    /// <summary>The sum of rating points from which a squad earns this rating.</summary>
    public int Value;
    public string? Label;
    public Colour Colour;
}

public struct PowerLevelValue
{
    /// <summary>The squad's power minus that of the foes.</summary>
    public int SquadDifference;

    /// <summary>The same as a share of the foes' power, on top: what is much at the first door is little at the last one.</summary>
    public float RelativeDifference;
    public int Value;

    internal readonly int LeadOver(int enemyPowerLevel) => SquadDifference + (int)MathF.Ceiling(RelativeDifference * enemyPowerLevel);
}

public struct RoleValue
{
    public CharacterRole Role;

    /// <summary>Rating points for none, one, two ... members of the role; the last value serves all larger numbers.</summary>
    public int[] QuantityValues;

    /// <summary>The number of members of this role at which the player is warned.</summary>
    public int WarningQuantity;
}
