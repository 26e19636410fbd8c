/*
 * Opens and closes a settings panel and ties each authored row's slider to a mixer volume and a
 * percent label.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Sound;
using Engine.Sound.Mixing;
using Engine.Ui;
using R3;

namespace Talvik.Yard;

// STAND-IN: the settings screen, which keeps what the player chose.
/// <summary>The yard's own settings: how loud everything is.</summary>
public sealed class VolumePanel : Behaviour
{
    [Authored(Required = true)] private SceneObject _panel = null!;
    [Authored(Required = true)] private Button _open = null!;
    [Authored(Required = true)] private Button _close = null!;
    [Authored] private VolumeRow[] _rows = [];

    [Inject] private readonly Mixer _mixer = null!;

    protected override void OnStarted()
    {
        Keep(_open.Clicked.Subscribe(_ => _panel.Active = true));
        Keep(_close.Clicked.Subscribe(_ => _panel.Active = false));
        foreach (var row in _rows)
        {
            Keep(row.Slider.Changed.Subscribe(value => Show(row, value)));
            // Changed reports only later moves, so the slider's present value is applied to mixer
            // and label here.
            Show(row, row.Slider.Value);
        }
        // Hidden only after each row has been applied, so the volumes hold even if the panel is
        // never opened.
        _panel.Active = false;
    }

    private void Show(VolumeRow row, float value)
    {
        // The slider gives a linear gain while the mixer is set in decibels; the label shows the
        // gain, so 0.256 reads 26%.
        _mixer.SetVolume(row.Volume, Decibels.FromGain(value));
        row.Percent.Text = $"{value * 100:0}%";
    }
}

public sealed class VolumeRow
{
    public string Volume = "";
    public Slider Slider = null!;
    public Label Percent = null!;
}
