using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Quests;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>The homework folder of a realm.</summary>
public sealed class QuestScreenViewModel : AbstractViewModel<QuestScreenModel>
{
    [Authored(Required = true)] private QuestEntryContainerPoolViewModel _questEntryPool = null!;
    [Authored] private PaginatedScroller? _questScroller;
    [Authored(Required = true)] private SceneObject _noQuestsLayout = null!;
    [Authored(Required = true)] private Image _realmIcon = null!;
    [Authored(Required = true)] private Label _realmNameLabel = null!;
    [Authored(Required = true)] private Button _closeButton = null!;

    /// <summary>Lies around the folder. Where a quest has to be claimed first, a click there points to the button.</summary>
    [Authored] private Button? _beside;

    /// <summary>The folder's own remark, and in its place why it has opened by itself.</summary>
    [Authored] private SceneObject? _remark, _claimFirst;

    /// <summary>For runs: lists only the quest that counts now, which cannot be claimed there.</summary>
    [Authored] private bool _showActiveQuestOnly;

    /// <summary>The same: where to look for what it counts.</summary>
    [Authored] private Label? _whereabouts;

    [Inject] private readonly QuestService _questService = null!;
    [Inject] private readonly UIService _uiService = null!;

    protected override void OnStarted()
    {
        OnClick(_closeButton, model => model.OnCloseClicked);
        OnClick(_beside, model => model.AllowClosing ? null : PointToClaim);
        Keep(_uiService.ObservePlayerHudHidden().Subscribe(_ => Close()));
        var models = _showActiveQuestOnly ? _questService.ObserveActiveQuestScreenModel() : _questService.ObserveQuestScreenModel();
        Keep(models.Subscribe(model => Model = model));
    }

    /// <summary>A folder that was open when the run was given up shall not be open in the courtyard.</summary>
    protected override void OnDestroyed()
    {
        if (_showActiveQuestOnly) Close();
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _questEntryPool.Model = Model.QuestEntries;
        _noQuestsLayout.Active = Model.QuestEntries.Count == 0;
        if (Model.QuestEntries is [var only, ..]) _whereabouts?.Text = only.Whereabouts;
        _closeButton.Object.Active = Model.AllowClosing;
        _remark?.Active = Model.AllowClosing;
        _claimFirst?.Active = !Model.AllowClosing;
        _realmIcon.Sprite = Model.RealmTheme?.Icon;
        _realmNameLabel.Text = Model.RealmTheme?.Name ?? "";
        _questScroller?.SnapTo(_questEntryPool.GetSpawnedChildByIndex(Model.CurrentRealmLevel)?.Transform as UiRect, instant: true);
    }

    private void PointToClaim()
    {
        foreach (var claim in Object.GetAllBelow<Refusal>()) claim.Refuse();
    }

    private void Close() => Model?.OnCloseClicked?.Invoke();
}
