using Engine.Injection;
using Engine.Ui;
using Talvik.Counters;

namespace Talvik.Screens.Widgets;

/// <summary>Leaves its label only one of the lines that are written there, another one each time.</summary>
public sealed class AnyLine : UiBehaviour
{
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    protected override void OnCreated()
    {
        if (Object.Get<Label>() is { } label) label.Text = _valueTrackerService.NextLine(label.Text);
    }
}
