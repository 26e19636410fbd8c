using Talvik.Settings;

namespace Fights.Players;

/// <summary>Leaves everything to the game.</summary>
public sealed class AutoPlay(FightGame game) : IPlayer
{
    public void Step(Fight fight) => game.Service<SettingsService>().SetAutoPlayActive(true);
}
