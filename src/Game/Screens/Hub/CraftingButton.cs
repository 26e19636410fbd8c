/*
 * Ties one object to the crafting service: clicks go to the service, and the object's own active
 * state follows the crafting config and the player level.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Config;
using Talvik.Crafting;
using Talvik.Player;

namespace Talvik.Screens.Hub;

/// <summary>Opens the crafting bench. It appears with the player level that the bench needs.</summary>
public sealed class CraftingButton : Behaviour
{
    [Authored(Required = true)] private Button _button = null!;

    [Inject] private readonly CraftingService _craftingService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly IPlayerService _playerService = null!;

    protected override void OnStarted()
    {
        Keep(_button.Clicked.Subscribe(_ => _craftingService.ShowCrafting()));
        // Evaluated again when either stream changes, once both have delivered a value. Reaching
        // the level is enough: with 5 required, 4 hides the object and 5 shows it.
        Keep(_configService.ObserveConfig<CraftingConfig>()
            .CombineLatest(_playerService.ObservePlayerLevel(), static (config, level) => level >= config.PlayerLevelRequiredToUnlock)
            .Subscribe(isOpen => Object.Active = isOpen));
    }
}
