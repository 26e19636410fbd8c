using Engine.Ui;
using Talvik.Common.Text;

namespace Talvik.Screens.Widgets;

/// <summary>Leaves its label only one of the lines that are written there, another one each time.</summary>
public sealed class AnyLine : UiBehaviour
{
    protected override void OnCreated()
    {
        if (Object.Get<Label>() is { } label) label.Text = Wording.AnyLineOf(label.Text);
    }
}
