using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Quests;

namespace Talvik.Screens.Realms;

/// <summary>
/// The quest in the top row of a run. In a room that cannot further it, and beside a boss's bar, only the clipboard stays: a bare "0/1" there was a
/// riddle.
/// </summary>
public sealed class HudQuestTrackerViewModel : QuestViewModel<HudQuestTrackerModel>
{
    [Authored(Required = true)] private SceneObject _questLayout = null!;
    [Authored(Required = true)] private Label _valueText = null!;
    [Authored(Required = true)] private SceneObject _completedLayout = null!;
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>The button's face while the quest runs, and once it is fulfilled.</summary>
    [Authored] private Sprite? _runningSprite;
    [Authored] private Sprite? _completedSprite;

    /// <summary>Played when the quest is fulfilled and the squad is glad of it.</summary>
    [Authored(Required = true)] private AbstractTweener _joy = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly QuestService _questService = null!;
    [Inject("boss")] private readonly EntityTag _bossTag = null!;

    private bool _hasBoss;

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        Keep(_questService.ObserveCurrentRealmQuestModel().Subscribe(model => Model = model));
        Keep(_questService.ObserveFulfilled().Subscribe(_ => _joy.Play()));
        Keep(_combatService.ObserveActiveEnemies.Select(foes => Array.Exists(foes, foe => foe.HasEntityTag(_bossTag)))
            .CombineLatest(_encounterService.CurrentEncounter, static (isHere, room) => isHere || room?.Type == EncounterType.Boss)
            .DistinctUntilChanged().Subscribe(hasBoss =>
            {
                _hasBoss = hasBoss;
                OnModelChanged();
            }));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        bool completed = Model.HasQuest && Model.CurrentValue >= Model.TargetValue;
        ShowObjective(Model);
        _questLayout.Active = Model.HasQuest && !_hasBoss;
        _valueText.Text = Model.ProgressText;
        _completedLayout.Active = completed;
        _button.Image?.Sprite = completed ? _completedSprite : _runningSprite;
    }
}
