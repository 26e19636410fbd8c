using Engine.Content;
using Engine.Streams;
using R3;

namespace Engine.Ui;

public class Button : Control
{
    /// <summary>A key that would click a control below this one clicks this one: the pointer of a tutorial asks for it.</summary>
    [Authored] private bool _takesKeys;

    /// <summary>Each click of a quick row counts. Elsewhere the second is taken for half of a double click, and does nothing.</summary>
    [Authored] private bool _repeats;

    internal bool TakesKeys => _takesKeys;
    internal bool Repeats => _repeats;

    /// <summary>Everybody is told in the order of subscription.</summary>
    public Event<Unit> Clicked { get; } = new();

    /// <summary>The picture on its own object, if any.</summary>
    public Image? Image => Object.Get<Image>();

    /// <summary>Does what a click does, also while it takes none.</summary>
    public void Click() => Clicked.Publish(Unit.Default);

    protected internal override void OnClicked() => Click();
}
