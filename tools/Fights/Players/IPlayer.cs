namespace Fights.Players;

/// <summary>Decides when heroes cast what they do not cast by themselves.</summary>
public interface IPlayer
{
    /// <summary>Called before every frame.</summary>
    void Step(Fight fight);

    /// <param name="hand">None for auto-play.</param>
    static IPlayer Of(FightGame game, Skill? hand) => hand == null ? new AutoPlay(game) : new HandPlay(game, hand);
}
