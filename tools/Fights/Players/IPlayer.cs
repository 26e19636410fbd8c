namespace Fights.Players;

/// <summary>Decides when heroes cast what they do not cast by themselves.</summary>
public interface IPlayer
{
    /// <summary>Called before every frame.</summary>
    void Step(Fight fight);
}
