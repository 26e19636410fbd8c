using Engine.Content;
using Engine.Injection;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>Draws the eye to the quest in a room that can further it.</summary>
public sealed class QuestBannerViewModel : QuestViewModel<QuestBannerModel>
{
    [Authored(Required = true)] private Label _valueText = null!;

    [Authored(Required = true)] private AbstractTweener _animator = null!;
    [Authored] private AudioDefinition? _sound;

    /// <summary>Real seconds for which nothing else comes by itself.</summary>
    [Authored] private float _timeInSight = 0.8f;

    [Inject] private readonly QuestService _questService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    protected override void OnStarted()
    {
        // A room becomes the current one while the screen is black, and nobody would see it then.
        var fades = _uiService.ObserveFadeToBlackProgress();
        var revealed = fades.SkipWhile(static black => black == 0).Where(static black => black == 0).Take(1);
        var itsTurn = revealed
            .SelectMany(_ => Observable.Timer(TimeSpan.FromSeconds(_uiService.QueueNotice(_timeInSight)), StreamTime.Real));
        var nothing = Observable.Return<QuestBannerModel?>(null);
        Keep(_questService.ObserveQuestBannerModel()
            .Select(model => model == null ? nothing : nothing.Concat(itsTurn.Select(_ => (QuestBannerModel?)model))).Switch()
            .Subscribe(model => Model = model));

        // A treasure may count meanwhile.
        Keep(_questService.ObserveCurrentRealmQuestModel().Subscribe(tracker => _valueText.Text = tracker?.ProgressText ?? ""));
    }

    protected override void OnModelChanged()
    {
        _animator.Stop();
        if (!ShowOrHide()) return;
        ShowObjective(Model);
        _animator.Play();
        _audioService?.PlaySFX(_sound);
    }
}
