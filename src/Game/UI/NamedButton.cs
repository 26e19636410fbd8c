/*
 * Forwards clicks of an authored button to one replaceable handler and sets its word.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.UI;

/// <summary>A button whose word and action are given by code.</summary>
public sealed class NamedButton : Behaviour
{
    [Authored(Required = true)] private Button _button = null!;
    [Authored(Required = true)] private Label _buttonLabel = null!;

    public delegate void ButtonClicked();

    public ButtonClicked? OnButtonClicked { get; set; }

    public void Layout(string buttonName) => _buttonLabel.Text = buttonName;

    /// <summary>
    /// The handler is read at each click, so it can be replaced after the start; with null a click
    /// does nothing.
    /// </summary>
    protected override void OnStarted() => Keep(_button.Clicked.Subscribe(_ => OnButtonClicked?.Invoke()));
}
