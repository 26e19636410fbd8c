using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Audio;
using Talvik.Common.Streams;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Quests;

namespace Talvik.Screens.Realms;

/// <summary>What both forms of a quest's row share. The progress counts up from its previous value.</summary>
public abstract class QuestRowViewModel<T> : QuestViewModel<T> where T : QuestRowModel
{
    [Authored(Required = true)] private Label _realmLevelLabel = null!;

    /// <summary>Shown for a quest of a realm level that is still to come.</summary>
    [Authored(Required = true)] private SceneObject _hiddenLayout = null!;
    [Authored(Required = true)] private protected SceneObject _objectiveLayout = null!;
    [Authored(Required = true)] private protected SceneObject _progressLayout = null!;
    [Authored(Required = true)] private Label _progressText = null!;

    /// <summary>Tells that the quest is fulfilled.</summary>
    [Authored(Required = true)] private protected SceneObject _claimText = null!;
    [Authored(Required = true)] private Button _claimButton = null!;

    /// <summary>The sheet, and its colours while the quest is hidden, running or claimed, and fulfilled.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored] private Colour _hiddenColour;
    [Authored] private Colour _progressColour = Colour.White;
    [Authored] private Colour _completeColour = Colour.White;

    [Authored(Required = true)] private TweenParameters _progressTween = null!;

    /// <summary>Played for each step of the count, and when the count reaches the target.</summary>
    [Authored] private AudioDefinition? _tickSound;
    [Authored] private AudioDefinition? _doneSound;

    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private CancellationTokenSource? _counting;
    private int _shownValue;

    protected abstract void ShowState(T model);

    /// <param name="reached">The count has reached the target.</param>
    protected abstract void ShowProgress(QuestState state, bool reached);

    protected override void OnStarted() => OnClick(_claimButton, model => model.OnClaimClicked);
    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _counting);

    protected override void OnModelChanged()
    {
        ThreadingUtils.Stop(ref _counting);
        if (!ShowOrHide()) return;
        var model = Model;
        ShowObjective(model);
        _realmLevelLabel.Text = NumberTexts.Of(model.RealmLevel);
        _hiddenLayout.Active = model.QuestState == QuestState.Hidden;
        ShowState(model);
        ShowValue(model, model.PreviousValue);
        if (model.CurrentValue == model.PreviousValue) return;
        TweenUtils.TweenTask(_progressTween, model.PreviousValue, model.CurrentValue, value => Count(model, value),
            cancellationToken: ThreadingUtils.Restart(ref _counting)).Detach();
    }

    private void Count(T model, float value)
    {
        if ((int)value != _shownValue) _audioService?.PlaySFX(value >= model.TargetValue ? _doneSound : _tickSound);
        ShowValue(model, value);
    }

    private void ShowValue(T model, float value)
    {
        var (state, reached) = (model.QuestState, value >= model.TargetValue);
        _shownValue = (int)value;
        _progressText.Text = model.TextOf(value);
        _background.Colour = state switch
        {
            QuestState.Hidden => _hiddenColour,
            QuestState.Complete => _completeColour,
            QuestState.Active when reached => _completeColour,
            _ => _progressColour,
        };
        _claimButton.Object.Active = _claimButton.Interactable = reached && state == QuestState.Complete;
        ShowProgress(state, reached);
    }
}
