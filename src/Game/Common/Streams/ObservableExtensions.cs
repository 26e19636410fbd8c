using R3;

namespace Talvik.Common.Streams;

public static class ObservableExtensions
{
    /// <summary>Gives the newest value again whenever its own signal comes.</summary>
    public static Observable<T> RepeatWhen<T>(this Observable<T> source, Func<T, Observable<Unit>> when) =>
        source.Select(value => when(value).Select(_ => value).Prepend(value)).Switch();

    /// <summary>What belongs to one key: at once, and again whenever the source names that key as changed.</summary>
    public static Observable<TValue> Follow<TKey, TValue>(this Observable<TKey> changedKeys, TKey key, Func<TKey, TValue> find) =>
        changedKeys.Where(changed => EqualityComparer<TKey>.Default.Equals(changed, key)).Prepend(key).Select(find);

    /// <summary>The newest values of all, as soon as each has one. Of none at all it gives an empty list.</summary>
    public static Observable<T[]> CombineLatestList<T>(this IEnumerable<Observable<T>> sources)
    {
        var all = sources.ToArray();
        return all.Length == 0 ? Observable.Return(Array.Empty<T>()) : Observable.CombineLatest(all);
    }

    /// <summary>Subscribes anew after a failure, until it has been tried as often as the count says.</summary>
    /// <param name="onError">Whether this failure is worth another attempt.</param>
    public static Observable<TSource> OnErrorRetry<TSource, TException>(this Observable<TSource> source, Func<TException, bool>? onError,
        int retryCount, IRetryStrategy? strategy = null, TimeProvider? delayScheduler = null) where TException : Exception
    {
        return Observable.Create<TSource>(async (observer, token) =>
        {
            for (int attempt = 1; ; attempt++)
            {
                var end = await Pass(source, observer, token);
                if (end.Exception is not TException error || onError?.Invoke(error) == false || attempt >= retryCount)
                {
                    observer.OnCompleted(end);
                    return;
                }
                var delay = strategy?.GetNextDelay() ?? TimeSpan.Zero;
                if (delay > TimeSpan.Zero) await Task.Delay(delay, delayScheduler ?? ObservableSystem.DefaultTimeProvider, token);
            }
        });
    }

    /// <summary>Hands all values on, and tells how the stream ended.</summary>
    private static async Task<Result> Pass<T>(Observable<T> source, Observer<T> observer, CancellationToken token)
    {
        var end = new TaskCompletionSource<Result>();
        using var subscription = source.OnErrorResumeAsFailure().Subscribe(observer.OnNext, end.SetResult);
        return await end.Task.WaitAsync(token);
    }
}
