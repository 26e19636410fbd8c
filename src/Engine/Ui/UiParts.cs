using Engine.Objects;

namespace Engine.Ui;

/// <summary>What an object of the interface has, looked up when one of its behaviours was switched.</summary>
internal struct UiParts
{
    public LayoutGroup? Layout;
    public LayoutItem? Item;
    public IHasSize? Content;
    public CanvasGroup? Group;
    public Mask? Mask;
    public Control? Control;
    public ScrollView? Scroll;

    /// <summary>What there is to draw and to hit, if anything.</summary>
    public Graphic[]? Graphics;

    /// <summary>Else its rectangle need not be looked at, only what lies in it.</summary>
    public readonly bool ShowsItself => Graphics != null || Mask != null || Scroll != null;

    public void Find(SceneObject from)
    {
        this = default;
        foreach (var behaviour in from.BehaviourSpan)
        {
            if (behaviour is not UiBehaviour { Runs: true } part) continue;
            switch (part)
            {
                case Graphic graphic: Graphics = [.. Graphics ?? [], graphic]; break;
                case Control control: Control ??= control; break;
                case LayoutGroup layout: Layout ??= layout; break;
                case LayoutItem item: Item = item; break;
                case CanvasGroup group: Group = group; break;
                case Mask mask: Mask = mask; break;
                case ScrollView scroll: Scroll = scroll; break;
            }
            if (part is IHasSize content) Content ??= content;
        }
    }
}
