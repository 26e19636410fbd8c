using Engine.Loop;
using Engine.Objects;
using R3;

namespace Talvik.Tutorials;

/// <summary>What steps and helper tasks share: finding things on the screen and following them.</summary>
internal static class Guide
{
    /// <summary>All views of a kind in the loaded scenes, in tree order.</summary>
    public static List<T> Views<T>(bool withInactive = false) where T : class => GameLoop.Current.Scenes.FindAll<T>(withInactive);

    /// <summary>
    /// Publishes the first active view that matches as soon as there is one, and looks for another when it is hidden or no longer
    /// matches. The scenes are searched only in frames without such a view.
    /// </summary>
    public static Observable<T> WhenShown<T>(Predicate<T> match) where T : Behaviour => Observable.EveryUpdate().Prepend(Unit.Default)
        .Scan(default(T), (shown, _) => shown is { Runs: true } && match(shown) ? shown : Views<T>().Find(match))
        .DistinctUntilChanged().WhereNotNull();

    /// <summary>Reacts to each value. What a reaction puts into its group ends before the next one, and with the outer group.</summary>
    public static void Watch<T>(this Observable<T> source, CompositeDisposable outer, Action<T, CompositeDisposable> react)
    {
        // Both are known to the outer group first: the very first value may clear it.
        var (subscription, reaction) = (new SingleAssignmentDisposable(), new SerialDisposable());
        outer.Add(subscription);
        outer.Add(reaction);
        subscription.Disposable = source.Subscribe(value =>
        {
            var group = new CompositeDisposable();
            reaction.Disposable = group;
            if (!group.IsDisposed) react(value, group);
        });
    }
}
