using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.UI;

/// <summary>Shows its group only while all parts that it belongs to may be seen.</summary>
public sealed class Hud : Behaviour
{
    /// <summary>The HUD flags that show this object. Without any it is always shown.</summary>
    [Authored] private HudElement _hudElement;

    [Inject] private readonly UIService _uiService = null!;

    protected override void OnCreated()
    {
        var canvas = Object.Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();
        Keep(_uiService.ObserveHudVisible().Subscribe(visible =>
        {
            bool isSeen = (_hudElement & ~visible) == 0;
            canvas.Alpha = isSeen ? 1 : 0;
            canvas.BlocksPointer = isSeen; // nobody shall press what cannot be seen
        }));
    }
}
