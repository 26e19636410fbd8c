using Engine.Content;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUIDropdownBehaviour : DebugUIControl<int>
{
    [Authored(Required = true)] private Dropdown _dropdown = null!;

    /// <summary>The list that opens. It is made as high as its options need.</summary>
    [Authored(Required = true)] private UiRect _templateContent = null!;

    /// <summary>A list with more options than this scrolls.</summary>
    [Authored] private float _mostRows = 6.5f;

    public Dropdown Dropdown => _dropdown;
    public float TemplateItemHeight { set => _dropdown.ItemHeight = value; }

    public IReadOnlyList<string> Options
    {
        get => _dropdown.Options;
        set
        {
            _dropdown.SetOptions(value);
            float height = Math.Clamp(value.Count, 1, _mostRows) * _dropdown.ItemHeight;
            _templateContent.SizeDelta = _templateContent.SizeDelta with { Y = height };
        }
    }

    protected override Observable<int> Changes => _dropdown.Changed;

    public void SetIndex(int newIndex) => _dropdown.Index = newIndex;
}
