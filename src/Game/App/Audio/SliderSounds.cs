using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.Audio;

/// <summary>Lets the slider on its object tick as it passes each of its steps.</summary>
public sealed class SliderSounds : Behaviour
{
    [Authored] private AudioDefinition? _tickSound;

    /// <summary>Number of ticks heard from one end of the slider to the other.</summary>
    [Authored(Min = 1)] private int _steps = 20;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private Slider _slider = null!;
    private int _step;

    private int Step => (int)MathF.Round((_slider.Value - _slider.Min) / (_slider.Max - _slider.Min) * _steps);

    protected override void OnCreated()
    {
        _slider = Object.Get<Slider>()!;
        Keep(_slider.Changed.Subscribe(_ => Tick()));
    }

    protected override void OnStarted() => _step = Step;

    private void Tick()
    {
        if (Step == _step) return;
        _step = Step;
        _audioService?.PlaySFX(_tickSound);
    }
}
