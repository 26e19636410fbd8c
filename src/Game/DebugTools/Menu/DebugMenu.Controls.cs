/*
 * Builds the rows of debug panels and changes them later by id. An Add method copies a template
 * through AddRow, which registers the control, and passes the new id to the matching Configure
 * method to set values and attach the handler. Configure methods share one lookup and can be
 * called again at any time on an existing control. Callbacks receive the control's id first, so
 * one handler can serve several controls.
 */
using Engine.Objects;
using Engine.Ui;
using Engine.Values;

namespace Talvik.DebugTools.Menu;

// The rows of a panel. Adding returns InvalidId where there is no such panel, configuring false where there is no such control.
// A handler is attached after the first value is set, so it hears only of changes.
public sealed partial class DebugMenu
{
    private const float CellHeight = 50;
    /// <summary>
    /// Taken off the root panel's width before a label gets its percentage.
    /// </summary>
    private const float RowMargins = 21;
    private const float LeastLabelWidth = 96;
    private const int LabelPerc = 20;
    /// <summary>
    /// Also the default for input fields.
    /// </summary>
    private const int ToggleLabelPerc = 70;

    public int AddButton(int panelId, string buttonText, bool interactable, Action<int>? onPressAction, object createdBy,
        int pushPanelId = InvalidId, int showPanelId = InvalidId, string? optionalLabel = null, int optionalLabelWidthPerc = LabelPerc)
    {
        // Without such a panel this is InvalidId; the configuring call then finds no control and
        // the caller gets InvalidId back.
        int id = AddRow(panelId, templates.Button, "Button", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureButton(id, buttonText, interactable, onPressAction, pushPanelId, showPanelId);
        return id;
    }

    public int AddRootButton(int panelId, bool interactable, Action<int>? onPressAction, object createdBy,
        int pushPanelId = InvalidId, int showPanelId = InvalidId, string? optionalLabel = null, int optionalLabelWidthPerc = LabelPerc)
    {
        // Checked here as well as in AddRow, because the panel itself is changed before the row is
        // added.
        if (Panel(panelId) is not { } panel) return InvalidId;
        panel.Rect.SizeDelta = new Vector2(RootPanelWidth, RootPanelHeight);
        // The default colour has an alpha of 0, so the background disappears and only the button
        // is seen. This affects other rows of the same panel too.
        panel.ImageColour = default;
        int id = AddRow(panelId, templates.RootButton, "RootButton", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureButton(id, "", interactable, onPressAction, pushPanelId, showPanelId);
        return id;
    }

    public int AddLabel(int panelId, string labelText, object createdBy, string? optionalLabel = null,
        int optionalLabelWidthPerc = LabelPerc)
    {
        int id = AddRow(panelId, templates.Label, "Label", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureLabel(id, labelText);
        return id;
    }

    public int AddSlider(int panelId, float minValue, float value, float maxValue, int decimalPlaces,
        Action<int, float>? onValueChangeAction, object createdBy, string? optionalLabel = null, int optionalLabelWidthPerc = LabelPerc)
    {
        int id = AddRow(panelId, templates.Slider, "Slider", createdBy, optionalLabel, optionalLabelWidthPerc);
        // A new slider can be moved; to lock it, call ConfigureSlider afterwards with interactable
        // false.
        ConfigureSlider(id, minValue, value, maxValue, decimalPlaces, true, onValueChangeAction);
        return id;
    }

    public int AddDropdown(int panelId, int optionIndex, IReadOnlyList<string> options, Action<int, int>? onValueChangeAction,
        object createdBy, string? optionalLabel = null, int optionalLabelWidthPerc = LabelPerc)
    {
        int id = AddRow(panelId, templates.Dropdown, "Dropdown", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureDropdown(id, optionIndex, options, onValueChangeAction);
        return id;
    }

    public int AddToggle(int panelId, bool toggled, Action<int, bool>? onValueChangeAction, object createdBy,
        string? optionalLabel = null, int optionalLabelWidthPerc = ToggleLabelPerc)
    {
        int id = AddRow(panelId, templates.Toggle, "Toggle", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureToggle(id, toggled, onValueChangeAction);
        return id;
    }

    public int AddInputField(int panelId, string placeholderText, Action<int, string>? onValueChangeAction, object createdBy,
        string? optionalLabel = null, int optionalLabelWidthPerc = ToggleLabelPerc)
    {
        int id = AddRow(panelId, templates.InputField, "Input Field", createdBy, optionalLabel, optionalLabelWidthPerc);
        ConfigureInputField(id, placeholderText, onValueChangeAction);
        return id;
    }

    public DebugUIButtonBehaviour? GetButton(int id) => Find<DebugUIButtonBehaviour>(id);

    public bool ConfigureButton(int id, bool interactable) =>
        Configure<DebugUIButtonBehaviour>(id, button => button.Interactable = interactable);

    /// <summary>
    /// Sets everything anew: leaving out the panel ids resets them to InvalidId, and the button no
    /// longer opens a panel. To switch only interactable, use the short overload.
    /// </summary>
    public bool ConfigureButton(int id, string buttonText, bool interactable, Action<int>? onPressAction,
        int pushPanelId = InvalidId, int showPanelId = InvalidId) => Configure<DebugUIButtonBehaviour>(id, button =>
    {
        button.Text = buttonText;
        button.Interactable = interactable;
        (button.PushPanelId, button.ShowPanelId) = (pushPanelId, showPanelId);
        button.Handle(_ =>
        {
            // Opens the panels before the callback runs, so the callback finds them on their
            // stacks already, though they become visible only as Update fades them in.
            ButtonPressed(id);
            onPressAction?.Invoke(id);
        });
    });

    /// <summary>
    /// Optional arguments that are left out are reset, not kept: giving a red label a new text this
    /// way makes it white at size 25.
    /// </summary>
    public bool ConfigureLabel(int id, string labelText, bool raycastTarget = true, int fontSize = 25,
        byte r = 255, byte g = 255, byte b = 255, byte a = 255) => Configure<DebugUILabelBehaviour>(id, label =>
    {
        // Cuts longer text at MaxStringLength characters, without a mark to show it.
        label.Text = labelText.Length > MaxStringLength ? labelText[..MaxStringLength] : labelText;
        label.FontSize = fontSize;
        // The bytes are scaled to a range of 0 to 1, so 255 becomes 1 and 51 becomes 0.2.
        label.Color = new Colour(r / 255f, g / 255f, b / 255f, a / 255f);
        label.RaycastTarget = raycastTarget;
    });

    public bool ConfigureSlider(int id, float minValue, float value, float maxValue, int decimalPlaces, bool interactable,
        Action<int, float>? onValueChangeAction) => Configure<DebugUISliderBehaviour>(id, row =>
    {
        var slider = row.Slider;
        (slider.Interactable, slider.WholeNumbers, slider.Min, slider.Max) = (interactable, decimalPlaces == 0, minValue, maxValue);
        // Comes after the limits, so that it is set against the new range and not the one before.
        // The value text is then read back from the slider, to show what it really holds.
        slider.Value = value;
        row.SetDecimalPlaces(decimalPlaces);
        (row.MinValueText, row.MaxValueText, row.ValueText) = (minValue, maxValue, slider.Value);
        row.Handle(moved => onValueChangeAction?.Invoke(id, moved));
        row.AddListenerToUpdateValueText();
    });

    public bool ConfigureSlider(int id, float value, bool notify = true) => Configure<DebugUISliderBehaviour>(id, row =>
    {
        if (notify) row.Value = value;
        else row.Slider.SetSilently(value);
        // The silent path raises no event that would refresh the text, so it is written here for
        // both paths.
        row.ValueText = row.Value;
    });

    /// <returns>The slider's value if it was moved since the last call; otherwise the given one, which the slider then shows.</returns>
    public float SyncSliderValue(int sliderId, float value)
    {
        // Without a slider the caller's value passes through unchanged, so the result can be used
        // in any case.
        if (Find<DebugUISliderBehaviour>(sliderId) is not { } slider) return value;
        // A move by the user wins once. With a value of 3 and a slider moved to 5, the call
        // returns 5; the caller must keep that result, because passing 3 again next time sets the
        // slider back to 3.
        if (slider.ValueNeedsSyncing) value = slider.Value;
        else slider.Value = value;
        // Cleared last, so that a flag raised by the assignment above is not taken for a user's
        // move in the next call.
        slider.ValueNeedsSyncing = false;
        return value;
    }

    public bool ConfigureDropdown(int id, int optionIndex, IReadOnlyList<string> options, Action<int, int>? onValueChangeAction) =>
        Configure<DebugUIDropdownBehaviour>(id, row =>
        {
            row.TemplateItemHeight = CellHeight;
            row.Options = options;
            // Follows the options, as the index refers to the new list. It is silent because a
            // dropdown that is configured again may already have a handler.
            row.Dropdown.SetSilently(optionIndex);
            row.Handle(index => onValueChangeAction?.Invoke(id, index));
        });

    public bool ConfigureDropdown(int id, int optionIndex) => Configure<DebugUIDropdownBehaviour>(id, row => row.SetIndex(optionIndex));

    public void SetDropdownIndex(int id, int newIndex, bool notify = true)
    {
        // The silent path bypasses Configure, and neither path reports an unknown id to the
        // caller.
        if (notify) ConfigureDropdown(id, newIndex);
        else Find<DebugUIDropdownBehaviour>(id)?.Dropdown.SetSilently(newIndex);
    }

    public bool ConfigureToggle(int id, bool toggled, Action<int, bool>? onValueChangeAction) =>
        Configure<DebugUIToggleBehaviour>(id, row =>
    {
        // This is the notifying setter. A new row has no handler yet, but on a toggle configured
        // before, an earlier handler may hear this change.
        row.Toggled = toggled;
        row.Handle(isOn => onValueChangeAction?.Invoke(id, isOn));
    });

    public bool ConfigureToggle(int id, bool toggled, bool notify = true) => Configure<DebugUIToggleBehaviour>(id, row =>
    {
        if (notify) row.Toggled = toggled;
        else row.Toggle.SetSilently(toggled);
    });

    public bool ConfigureInputField(int id, string placeholderText, Action<int, string>? onValueChangeAction) =>
        Configure<DebugUIInputFieldBehaviour>(id, row =>
        {
            row.PlaceholderText = placeholderText;
            row.Handle(text => onValueChangeAction?.Invoke(id, text));
        });

    /// <summary>
    /// Sets the text in the field, whereas the longer overload sets the placeholder and the
    /// handler.
    /// </summary>
    public bool ConfigureInputField(int id, string inputString) =>
        Configure<DebugUIInputFieldBehaviour>(id, row => row.InputString = inputString);

    /// <summary>
    /// Runs the change at once, and only on a control that was found, so the lambdas above need no
    /// null checks.
    /// </summary>
    private bool Configure<T>(int id, Action<T> change) where T : Behaviour
    {
        if (Find<T>(id) is not { } element) return false;
        change(element);
        return true;
    }

    /// <summary>
    /// With a label, the control is placed in a horizontal layout beside it; without one, it goes
    /// straight into the panel. The outer of the two is the row that the panel lays out. Register
    /// gets both, so that an id leads to the control and not to the layout around it.
    /// </summary>
    private int AddRow<T>(int panelId, T template, string name, object createdBy, string? label, int labelPerc) where T : UiBehaviour
    {
        if (Panel(panelId) is not { } panel) return InvalidId;
        var row = string.IsNullOrEmpty(label) ? null : templates.HorizontalLayout.Copy(panel.Object);
        var control = template.Copy(row?.Object ?? panel.Object);
        control.Object.Name = name;
        if (row != null)
        {
            row.Object.Name = name + "HorizontalLayout";
            // The search includes inactive objects, so a control that is switched off in the
            // template is found too.
            row.ForwardToSelectable = control.Object.GetBelow<Control>(withInactive: true);
            row.Label.Text = label!;
            // The percentage is of the root panel's width, whichever panel the row is in. If that
            // were 321, 20 percent of the remaining 300 would be 60, raised to 96, and 70 percent
            // would be 210.
            float width = Math.Max(LeastLabelWidth, (RootPanelWidth - RowMargins) * labelPerc / 100);
            row.Label.Rect.SizeDelta = row.Label.Rect.SizeDelta with { X = width };
        }
        var root = row?.Rect ?? control.Rect;
        panel.AddContent(root);
        return Register(panelId, root, control, createdBy);
    }
}
