using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Common.Services;
using Talvik.Config;
using Talvik.Run;

namespace Talvik.Tutorials;

/// <summary>
/// Helpers share the one finger with the lessons. So a task rests while a lesson runs or tutorials are off, and withdraws only its own
/// finger.
/// </summary>
public abstract class HelperTask : IRealmQuestHelperTask
{
    private readonly CompositeDisposable _disposables = [];
    private Action? _ownTap;

    /// <summary>Asked anew each time: a task outlives the scene in which it was activated.</summary>
    private protected static Container Container => InjectionUtils.GetContainer();

    private protected FtueService Ftue { get; private set; } = null!;

    public void Activate()
    {
        ClearDisposables();
        Ftue = Container.Resolve<FtueService>();
        var isRunOver = Observable.Merge(Container.Resolve<ChestService>().ObserveDungeonFinished.Select(static _ => true),
            Container.Resolve<DungeonService>().OnDungeonUpdated.Select(static update => update.Progress >= DungeonProgress.Failed));
        var mayHelp = Ftue.ObserveActiveTutorial().CombineLatest(Container.Resolve<IConfigService>().ObserveConfig<TutorialConfig>(),
            isRunOver.Prepend(false), static (lesson, config, isOver) => lesson == null && config.TutorialsEnabled && !isOver);
        mayHelp.DistinctUntilChanged().Watch(_disposables, (free, group) =>
        {
            Withdraw();
            if (free) Help(group);
        });
    }

    public void ClearDisposables()
    {
        _disposables.Clear();
        Withdraw();
    }

    /// <summary>Starts watching; all subscriptions go into the group.</summary>
    private protected abstract void Help(CompositeDisposable group);

    /// <summary>Shows the finger and notes it as this task's own.</summary>
    private protected void Point(Action<FtueService> show)
    {
        show(Ftue);
        _ownTap = Ftue.FingerPointer?.OnAreaClicked;
    }

    private protected void Withdraw()
    {
        if (_ownTap != null && ReferenceEquals(Ftue.FingerPointer?.OnAreaClicked, _ownTap)) Ftue.CancelFingerPointer();
        _ownTap = null;
    }

    /// <summary>The anchor while it can be seen, else none.</summary>
    private protected Observable<TutorialUI?> ObserveShown(string id) => Ftue.ObserveTutorialUI(id).Select(static anchor => anchor == null
        ? Observable.Return<TutorialUI?>(null)
        : Observable.EveryValueChanged(anchor, IsShown).Select(shown => shown ? anchor : null)).Switch();

    /// <summary>The HUD leaves for the revive offer and the rewards by its group's alpha, while its objects stay active.</summary>
    private static bool IsShown(TutorialUI anchor)
    {
        for (var at = anchor.Object; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { Runs: true, Alpha: <= 0 }) return false;
        return anchor.Object.ActiveInScene;
    }
}
