/*
 * A click covers the canvas with a clickable sheet, puts a copy of the authored list on it and
 * hands that copy a callback. The callback takes the sheet away, list included, and then sets the
 * index. Setter and silent path share one clamp and caption update; only the setter publishes.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Streams;
using R3;

namespace Engine.Ui;

/// <summary>One of several texts, chosen from a list that opens on top of everything else in the canvas.</summary>
public class Dropdown : Control
{
    [Authored] private string[] _options = [];
    [Authored] private int _index;
    [Authored] private Label? _caption;

    /// <summary>Authored inactive; a copy is shown.</summary>
    [Authored(Required = true)] private DropdownList _list = null!;

    private SceneObject? _opened;

    /// <summary>Carries the index. Picking what was chosen already counts as well.</summary>
    public Event<int> Changed { get; } = new();

    public IReadOnlyList<string> Options => _options;
    /// <summary>
    /// A list destroyed from elsewhere counts as closed, although the field still refers to it.
    /// </summary>
    public bool IsOpen => _opened is { IsDestroyed: false };

    public int Index
    {
        get => _index;
        set
        {
            SetSilently(value);
            Changed.Publish(_index);
        }
    }

    public float ItemHeight
    {
        get => _list.ItemHeight;
        set => _list.ItemHeight = value;
    }

    public void SetOptions(IEnumerable<string> options)
    {
        _options = [.. options];
        // Fits the old index to the new count without publishing: 4 becomes 1 when two options are
        // left.
        SetSilently(_index);
    }

    public void SetSilently(int index)
    {
        // Without options the upper bound is 0 rather than -1, so the index rests at 0 and the
        // caption becomes empty.
        _index = Math.Clamp(index, 0, Math.Max(0, _options.Length - 1));
        if (_caption != null) _caption.Text = _index < _options.Length ? _options[_index] : "";
    }

    public void Close()
    {
        _opened?.Destroy();
        _opened = null;
    }

    protected internal override void OnCreated() => SetSilently(_index);

    protected internal override void OnClicked()
    {
        if (IsOpen || Object.GetAbove<Canvas>() is not { } canvas) return;
        var cover = new UiRect();
        cover.Fill();
        _opened = new SceneObject(Object.Name + " list", canvas.Object, cover) { Layer = Object.Layer };
        _opened.Add<Image>();
        _opened.Add<Button>().Clicked.Subscribe(_ => Close()); // a click beside the list
        _list.Copy(_opened).Open(this, index =>
        {
            // Closing comes first, so listeners to the change already find IsOpen false.
            Close();
            Index = index;
        });
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        // The opened list hangs below the canvas, not below this object, so it has to be taken
        // away here.
        Close();
    }
}
