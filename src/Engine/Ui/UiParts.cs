using Engine.Objects;

namespace Engine.Ui;

/// <summary>What an object of the interface has, looked up once for each picture.</summary>
internal struct UiParts
{
    public LayoutGroup? Layout;
    public LayoutItem? Item;
    public IHasSize? Content;
    public CanvasGroup? Group;
    public Mask? Mask;
    public Control? Control;
    public ScrollView? Scroll;

    /// <summary>Whether there is anything to draw or to hit.</summary>
    public bool HasGraphics;

    /// <param name="hiddenToo">Also what only does not run because something above is inactive.</param>
    public void Find(SceneObject from, bool hiddenToo)
    {
        this = default;
        var behaviours = from.Behaviours;
        for (int i = 0; i < behaviours.Count; i++)
        {
            if (behaviours[i] is not UiBehaviour part || !(part.Runs || (hiddenToo && part.Enabled))) continue;
            switch (part)
            {
                case Graphic: HasGraphics = true; break;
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
