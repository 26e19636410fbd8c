/*
 * Switches the game's own auto-play on once, then does nothing in Step.
 */
using Talvik.Settings;

namespace Fights.Players;

/// <summary>Leaves everything to the game.</summary>
public sealed class AutoPlay : IPlayer
{
    public AutoPlay(FightGame game) => game.Service<SettingsService>().SetAutoPlayActive(true);

    public void Step(Fight fight)
    {
    }
}
