using Engine.Injection;
using R3;
using Talvik.Chests;
using Talvik.Common.Services;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Run;
using Talvik.Time;

namespace Talvik.Tutorials;

/// <summary>
/// Helpers share the one finger with the lessons. So a task rests while a lesson runs or tutorials are off, and withdraws only its own
/// finger. The finger blocks all other clicks and keys, so a fight stands still until the player has followed it.
/// </summary>
public abstract class HelperTask : IRealmQuestHelperTask
{
    private readonly CompositeDisposable _disposables = [];

    /// <summary>What a tap on this task's finger does; none while it shows none.</summary>
    private Action? _ownTap;

    /// <summary>Asked anew each time: a task outlives the scene in which it was activated.</summary>
    private protected static Container Container => InjectionUtils.GetContainer();

    private protected FtueService Ftue { get; private set; } = null!;

    private bool IsPointing => _ownTap != null && Ftue.FingerPointer?.OnAreaClicked == _ownTap;

    public void Activate()
    {
        ClearDisposables();
        Ftue = Container.Resolve<FtueService>();
        HoldUpFights();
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
        if (IsPointing) Ftue.CancelFingerPointer();
        _ownTap = null;
    }

    /// <summary>Not while a cutscene or the like covers the finger: it may pass only with the fight.</summary>
    private void HoldUpFights()
    {
        var holdsUpFight = Container.Resolve<EncounterService>().ObserveInEvent.Select(fighting => fighting
            ? Observable.EveryUpdate().Select(_ => IsPointing && Ftue.FingerTarget != null)
            : Observable.Return(false)).Switch();
        var pace = Container.Resolve<TimeService>().TimeScaleFactor;
        holdsUpFight.DistinctUntilChanged().Watch(_disposables, (holds, group) =>
        {
            if (!holds) return;
            pace.AddFactor(this, new(this, Factor: 0));
            group.Add(Disposable.Create(() => pace.RemoveFactor(this, this)));
        });
    }
}
