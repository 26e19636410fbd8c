using Engine.Content;
using Engine.Input;
using Engine.Loop;
using Engine.Streams;

namespace Engine.Ui;

/// <summary>A line that the player writes.</summary>
public class TextInput : Control
{
    private const double BlinkTime = 0.5;

    [Authored] private string _text = "";
    [Authored(Required = true)] private Label _label = null!;

    /// <summary>Text shown while the field is empty.</summary>
    [Authored] private Label? _placeholder;

    /// <summary>The most letters that can be typed; 0 sets no limit.</summary>
    [Authored(Min = 0)] private int _longest;

    private int _caret;
    private bool _showsCaret;

    /// <summary>Carries the text after every edit.</summary>
    public Event<string> Changed { get; } = new();

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value) return;
            SetSilently(value);
            Changed.Publish(_text);
        }
    }

    public string Placeholder
    {
        get => _placeholder?.Text ?? "";
        set
        {
            if (_placeholder != null) _placeholder.Text = value;
        }
    }

    public void SetSilently(string text)
    {
        _text = _longest > 0 && text.Length > _longest ? text[.._longest] : text;
        _caret = Math.Min(_caret, _text.Length);
        Show();
    }

    protected internal override void OnCreated()
    {
        _caret = _text.Length;
        Show();
    }

    protected internal override void OnFrame()
    {
        bool shows = IsFocused && GameTime.RealSeconds % (2 * BlinkTime) < BlinkTime;
        if (shows == _showsCaret) return;
        _showsCaret = shows;
        Show();
    }

    protected internal override void OnFocused()
    {
        _caret = _text.Length;
        Show();
    }

    protected internal override void OnFocusLost()
    {
        _showsCaret = false;
        Show();
    }

    protected internal override bool OnLetter(char letter)
    {
        if (!char.IsControl(letter) && IsUsable && (_longest == 0 || _text.Length < _longest))
        {
            _caret++;
            Text = _text.Insert(_caret - 1, letter.ToString());
        }
        return true;
    }

    /// <summary>It keeps all keys but the one that leads to the next control: nobody casts a spell by writing a name.</summary>
    protected internal override bool OnKey(string path)
    {
        switch (path)
        {
            case ControlPaths.Tab: return false;
            case ControlPaths.Left: _caret = Math.Max(0, _caret - 1); break;
            case ControlPaths.Right: _caret = Math.Min(_text.Length, _caret + 1); break;
            case ControlPaths.Home: _caret = 0; break;
            case ControlPaths.End: _caret = _text.Length; break;
            case ControlPaths.Backspace when _caret > 0 && IsUsable:
                _caret--;
                Text = _text.Remove(_caret, 1);
                break;
            case ControlPaths.Delete when _caret < _text.Length && IsUsable: Text = _text.Remove(_caret, 1); break;
            case ControlPaths.Escape: GameUi.Current.SetFocus(null); break;
        }
        Show();
        return true;
    }

    /// <summary>The place of the caret is kept free while it is not seen, so that the letters do not jump.</summary>
    private void Show()
    {
        _label.Text = !IsFocused ? _text : _text.Insert(_caret, _showsCaret ? "|" : "<color=#00000000>|</color>");
        if (_placeholder != null) _placeholder.Object.Active = _text.Length == 0 && !IsFocused;
    }
}
