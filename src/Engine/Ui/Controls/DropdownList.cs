/*
 * Fills an opened copy of the list with one button for each option and places it against its
 * dropdown. The placing comes last, since it measures the list with its items, and it needs a
 * UiRect as parent.
 */
using Engine.Content;
using Engine.Objects;
using R3;

namespace Engine.Ui;

/// <summary>The list that a dropdown opens.</summary>
public sealed class DropdownList : UiBehaviour
{
    private const float Distance = 4;

    /// <summary>Copied for each option; its first text shows it.</summary>
    [Authored(Required = true)] private Button _item = null!;
    [Authored] private float _itemHeight = 50;

    public float ItemHeight
    {
        get => _itemHeight;
        set => _itemHeight = value;
    }

    internal void Open(Dropdown owner, Action<int> pick)
    {
        Object.Active = true;
        _item.Object.Active = false;
        for (int i = 0; i < owner.Options.Count; i++)
        {
            // Each button needs its own variable: the loop's counter is shared by all closures and
            // would give the option count on every pick.
            int index = i;
            var item = _item.Copy(_item.Object.Parent);
            item.Object.Name = owner.Options[i];
            item.Rect.SizeDelta = item.Rect.SizeDelta with { Y = _itemHeight };
            if (item.Object.GetBelow<Label>(withInactive: true) is { } label) label.Text = owner.Options[i];
            item.Clicked.Subscribe(_ => pick(index));
            item.Object.Active = true;
        }
        PlaceBeside(owner.Rect);
    }

    /// <summary>Below its owner if there is room, else above.</summary>
    private void PlaceBeside(UiRect owner)
    {
        var screen = (UiRect)Rect.Parent!;
        // The owner's lower left corner, counted from the parent's lower left corner, where both
        // anchors are put next.
        var low = screen.ToLocal(owner.ToWorld(new Vector3(owner.LocalMin, 0))) - new Vector3(screen.LocalMin, 0);
        Rect.AnchorMin = Rect.AnchorMax = Vector2.Zero;
        Rect.SizeDelta = Rect.SizeDelta with { X = owner.Width };
        // The height read below must already include the new width and items.
        GameUi.Current.LayOut();
        // With low.Y 200 and height 150, 196 is enough and the top edge goes to 196. At height 250
        // and an owner 40 high, the bottom edge goes to 244.
        bool below = low.Y - Distance >= Rect.Height;
        Rect.Pivot = new Vector2(0, below ? 1 : 0);
        Rect.AnchoredPosition = new Vector2(low.X, below ? low.Y - Distance : low.Y + owner.Height + Distance);
    }
}
