using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Chests;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Presentation.Cameras;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The bag in the top row. Loot flies to it, and a click shows what is in it.</summary>
public sealed class CurrentLootButton : UiBehaviour
{
    /// <summary>Seconds between the sounds of items that arrive together.</summary>
    private const float ArrivalGap = 0.07f;

    /// <summary>Semitones by which the sounds of these items climb: the five notes that all effects keep to.</summary>
    private static readonly int[] ArrivalSteps = [-5, -3, 0, 2, 4, 7];

    [Authored(Required = true)] private CtaViewModel _cta = null!;

    /// <summary>Played for each item that arrives.</summary>
    [Authored(Required = true)] private AbstractTweener _animation = null!;
    [Authored] private AudioDefinition? _arrivalSound;

    /// <summary>Metres from the camera to the point behind the bag where loot ends its flight.</summary>
    [Authored] private float _depth = 100;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService = null;

    private int _arrivals;

    protected override void OnStarted()
    {
        Keep(Object.Get<Button>()!.Clicked.Subscribe(_ => _chestService.ShowCurrentLootScreen()));
        Keep(_encounterService.LootItemsInScene.Subscribe(count => NeedsFrames = count > 0));
        Keep(_chestService.ObserveLootCtaModel().Subscribe(model => _cta.Model = model));
        Keep(_encounterService.ObserveEventStart.Subscribe(_ => _cta.Model = new CtaModel())); // by the next fight it is no news
        Keep(_chestService.ObserveLootAdded.Subscribe(_ =>
        {
            _animation.Stop();
            _animation.Play();
            if (_arrivals++ == 0) RingArrivals().Detach();
        }));
    }

    protected override void OnFrame()
    {
        if (_cameraService.MainCamera is { } camera)
            _chestService.LootTargetPosition = camera.View.ToRay(new Vector2(Rect.Centre.X, Rect.Centre.Y)).At(_depth);
    }

    private async Task RingArrivals()
    {
        for (int i = 0; i < Math.Min(_arrivals, ArrivalSteps.Length) && !IsDestroyed; i++)
        {
            _audioService?.PlaySFX(_arrivalSound)?.Pitch = MathF.Pow(2, ArrivalSteps[i] / 12f);
            await Wait.RealSeconds(ArrivalGap);
        }
        _arrivals = 0;
    }
}
