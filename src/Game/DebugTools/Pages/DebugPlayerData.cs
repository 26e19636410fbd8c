/*
 * Changes the player's level by one step or the XP by a chosen amount. The level stream enables
 * only the steps that stay between zero and the service's maximum.
 */
using Engine.Injection;
using Talvik.Player;

namespace Talvik.DebugTools.Pages;

public sealed class DebugPlayerData() : DebugPage("Player Data")
{
    [Inject] private IPlayerService _playerService = null!;

    private int _xpChange;

    public void ModifyPlayerLevel(int delta) => _playerService.DebugModifyPlayerLevel(delta);
    public void ModifyPlayerXp(int delta) => _playerService.DebugModifyPlayerXp(delta);

    protected override void AddRows()
    {
        int up = AddButton("Increase level", () => ModifyPlayerLevel(1));
        int down = AddButton("Decrease level", () => ModifyPlayerLevel(-1));
        // Only stores the amount, which the button below sends; until the slider is moved that is
        // 0.
        AddSlider("Xp change", -50, 0, 50, change => _xpChange = (int)change);
        AddButton("Modify xp", () => ModifyPlayerXp(_xpChange));
        Follow(_playerService.ObservePlayerLevel(), level =>
        {
            Menu.ConfigureButton(up, level < _playerService.MaxPlayerLevel);
            Menu.ConfigureButton(down, level > 0);
        });
    }
}
