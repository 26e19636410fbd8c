using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Player;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>Swallows clicks and turns the player's controls off while input is blocked.</summary>
public sealed class InputBlocker : Behaviour
{
    /// <summary>Lies over everything and swallows the clicks.</summary>
    [Authored] private SceneObject? _blocker;

    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly IPlayerService _playerService = null!;

    protected override void OnCreated() => Keep(_uiService.ObserveInputBlocked().Subscribe(blocked =>
    {
        _blocker?.Active = blocked;
        _playerService.EnablePlayerControls(!blocked);
    }));
}
