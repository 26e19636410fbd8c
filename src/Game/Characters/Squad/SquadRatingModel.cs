using Engine.Values;
using Talvik.Generation;
using Talvik.Roster;

namespace Talvik.Squad;

/// <summary>How well a squad suits a realm.</summary>
public sealed class SquadRatingModel
{
    public int PowerLevel;
    public int RecommendedPowerLevel;
    public string? Rating;
    public Colour RatingColour;

    /// <summary>All ratings that there are, from the worst to the best.</summary>
    public List<RatingStepModel> Steps;

    /// <summary>A role that the squad has too many of.</summary>
    public CharacterRole? RoleWarning;
    public Action? OnElementsClicked;

    public SquadRatingModel(IReadOnlyCollection<CharacterConfig> squad, int squadPowerLevel, DungeonInstanceDefinition? dungeon,
        CharacterDifficultyTierConfig config)
    {
        var level = dungeon?.DungeonData;
        var (rating, roleWarning) = config.GetSquadEfficiencyRating(squad, squadPowerLevel, level?.RecommendedPowerLevel ?? 0,
            level?.PrevailingElements ?? []);
        (PowerLevel, Rating, RatingColour, RoleWarning) = (squadPowerLevel, rating.Label, rating.Colour, roleWarning);
        RecommendedPowerLevel = level?.RecommendedPowerLevel ?? 0;
        Steps = [.. config.SquadEfficiencyRatings.OrderBy(static step => step.Value)
            .Select(step => new RatingStepModel(step.Label ?? "", step.Colour, IsCurrent: step.Value == rating.Value))];
    }
}
