using Engine.Values;
using Talvik.Generation;
using Talvik.Roster;

namespace Talvik.Squad;

/// <summary>How well a squad suits a realm.</summary>
public sealed class SquadRatingModel
{
    public int PowerLevel;

    /// <summary>Up to here the foes of the main way grow with the squad.</summary>
    public int RecommendedPowerLevel;

    /// <summary>What the foes of the main way will have.</summary>
    public int FoesPowerLevel => Math.Min(PowerLevel, RecommendedPowerLevel);
    public string? Rating;
    public Colour RatingColour;

    /// <summary>The better rating that the same squad earns next, and from which power on. None if power alone does not help.</summary>
    public string? NextRating;
    public int NextPowerLevel;

    /// <summary>How far the squad has come in its present rating.</summary>
    public float Reached;

    /// <summary>All ratings that there are, from the worst to the best.</summary>
    public List<RatingStepModel> Steps = [];

    /// <summary>A role that the squad has too many of.</summary>
    public CharacterRole? RoleWarning;

    /// <summary>A role that the squad cannot do without, and does not have.</summary>
    public CharacterRole? MissingRole;

    /// <summary>None while nobody on the bench would do better.</summary>
    public SquadSwap? Swap;

    /// <summary>Makes that exchange.</summary>
    public Action<SquadSwap>? OnSwapClicked;
    public Action? OnElementsClicked;

    public SquadRatingModel(IReadOnlyCollection<CharacterConfig> squad, int squadPowerLevel, DungeonInstanceDefinition? dungeon,
        CharacterDifficultyTierConfig config)
    {
        var level = dungeon?.DungeonData;
        RecommendedPowerLevel = level?.RecommendedPowerLevel ?? 0;
        var (rating, roleWarning) = Rate(squadPowerLevel);
        (PowerLevel, Rating, RatingColour, RoleWarning) = (squadPowerLevel, rating.Label, rating.Colour, roleWarning);
        MissingRole = config.GetMissingRole(squad);
        // Plain loops: queries over values take milliseconds when they run for the first time, and a page waits for them.
        foreach (int lead in config.PowerStepsOver(RecommendedPowerLevel))
        {
            var next = Rate(RecommendedPowerLevel + lead).Rating;
            if (next.Value <= rating.Value) continue;
            (NextRating, NextPowerLevel) = (next.Label, RecommendedPowerLevel + lead);
            break;
        }
        Reached = ReachedOfStep(config);
        foreach (var step in config.SquadEfficiencyRatings)
            Steps.Add(new RatingStepModel(step.Label ?? "", step.Colour, step.Value == rating.Value ? Reached : null));

        (SquadEfficiencyRating Rating, CharacterRole? RoleWarning) Rate(int power) =>
            config.GetSquadEfficiencyRating(squad, power, RecommendedPowerLevel, level?.Cliques ?? FoeCliques.None);
    }

    /// <summary>All steps are as wide as the one between the last two changes, for the first and the last have no other end.</summary>
    private float ReachedOfStep(CharacterDifficultyTierConfig config)
    {
        if (config.PowerStepsOver(RecommendedPowerLevel) is not [.., var before, var last] leads) return 0.5f;
        int lead = PowerLevel - RecommendedPowerLevel, width = Math.Max(1, last - before);
        int next = lead < last ? Array.Find(leads, step => step > lead) : last + width;
        return Math.Clamp(1 - (next - lead) / (float)width, 0, 1);
    }
}
