using Engine.Content;
using Engine.Ui;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

public sealed class RankPipViewModel : AbstractViewModel<RankPipModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored] private Sprite? _activeSprite;

    /// <summary>Without it a rank that is not reached takes no room.</summary>
    [Authored] private Sprite? _inactiveSprite;

    protected override void OnModelChanged()
    {
        _icon.Sprite = Model?.Active == true ? _activeSprite : _inactiveSprite;
        Object.Active = _icon.Sprite != null;
    }
}
