using Engine.Injection;
using Engine.Ui;
using Talvik.Counters;

namespace Talvik.Screens.Widgets;

/// <summary>Leaves its label only one of the lines that are written there, another one each time that it is shown.</summary>
public sealed class AnyLine : UiBehaviour
{
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private string? _lines;

    protected override void OnEnabled()
    {
        if (Object.Get<Label>() is { } label) label.Text = _valueTrackerService.NextLine(_lines ??= label.Text);
    }
}
