/*
 * Keeps the model of the one tooltip that is shown, or null when there is none, and lets others
 * observe it. The overloads for different targets work out a screen rectangle and end in the one
 * that takes an Area, which builds the model and then subscribes to whatever shall close it. These
 * subscriptions share one collection, which is emptied by each new tooltip and by HideTooltip.
 */
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Loot;
using Talvik.Roster;

namespace Talvik.Tooltips;

/// <summary>Shows one tooltip at a time, until it is dismissed, its time is over or its target is hidden.</summary>
public sealed class TooltipService : IDisposable
{
    private readonly CurrentValue<TooltipModel?> _tooltipModel = new(null);

    /// <summary>What closes the tooltip that is shown.</summary>
    private readonly CompositeDisposable _disposables = [];

    public Observable<TooltipModel?> ObserveTooltipModel() => _tooltipModel;

    public void ShowTooltip(UiRect target, TooltipParams parameters) =>
        ShowTooltip(target.Object, UIUtils.GetScreenRect(target), parameters);

    public void ShowTooltip(Model target, TooltipParams parameters) =>
        ShowTooltip(target.Object, UIUtils.GetScreenRect(target), parameters);

    public void ShowTooltip(SceneObject target, TooltipParams parameters) => ShowTooltip(target, UIUtils.GetScreenRect(target), parameters);

    /// <summary>
    /// The rectangle is passed in once and not worked out again, so the tooltip does not follow a
    /// target that moves.
    /// </summary>
    public void ShowTooltip(SceneObject target, Area screenRect, TooltipParams parameters)
    {
        // Ends the watchers of the tooltip before. If its timer ran on, it would close the new
        // tooltip too early.
        _disposables.Clear();
        _tooltipModel.Value = new TooltipModel
        {
            TargetScreenRect = screenRect,
            PointAtCenter = parameters.PointAtCenter,
            Title = parameters.Title,
            Contents = parameters.Contents,
            Rewards = parameters.Rewards?.ConvertAll(entry =>
                new RewardItemPreviewModel(entry, showTokenCharacter: false, hideReward: false)) ?? [],
            TapToClose = parameters.TapToClose,
            DismissClicked = HideTooltip,
        };
        // Looks at the target on each update. Whether it is destroyed is asked first, so that the
        // scene state is not read from a destroyed object.
        _disposables.Add(Observable.EveryUpdate().Where(_ => target.IsDestroyed || !target.ActiveInScene).Subscribe(_ => HideTooltip()));
        if (parameters.HasCloseTimer)
            _disposables.Add(Observable.Timer(TimeSpan.FromSeconds(parameters.CloseTimer), StreamTime.Real).Subscribe(_ => HideTooltip()));
    }

    /// <summary>What a click on a clique's badge does.</summary>
    public Action<UiRect> Explain(ElementalType? clique) => badge =>
    {
        // Without a clique there is nothing to explain, and the click does nothing.
        if (clique != null) ShowTooltip(badge, clique.GetTooltipParameters());
    };

    public void HideTooltip()
    {
        _disposables.Clear();
        _tooltipModel.Value = null;
    }

    public void Dispose() => _disposables.Clear();
}
