using Engine.Content;
using Talvik.Inventory;

namespace Talvik.Challenges;

/// <summary>An errand of one day: raise a counter by so much.</summary>
public sealed class DailyChallenge : Asset
{
    /// <summary>What is measured.</summary>
    [Authored] private IDailyChallengeObjective _questObjective = new DailyChallengeObjective();

    /// <summary>The text on the challenge's note.</summary>
    public string Description = "";

    /// <summary>Paid when the challenge is claimed.</summary>
    public List<ItemQuantity> Rewards = [];

    /// <summary>Names the challenge in the save and in analytics.</summary>
    [Authored(IsId = true)] public string Id = "";

    public IDailyChallengeObjective Objective => _questObjective;
}
