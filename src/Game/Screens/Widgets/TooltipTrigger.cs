using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Tooltips;

namespace Talvik.Screens.Widgets;

/// <summary>Shows a tooltip when the button on its object is clicked.</summary>
public sealed class TooltipTrigger : Behaviour
{
    /// <summary>What the tooltip points at.</summary>
    [Authored(Required = true)] private UiRect _target = null!;
    [Authored] private TooltipParams _parameters;

    [Inject] private readonly TooltipService _tooltipService = null!;

    protected override void OnStarted() =>
        Keep(Object.Get<Button>()!.Clicked.Subscribe(_ => _tooltipService.ShowTooltip(_target, _parameters)));
}
