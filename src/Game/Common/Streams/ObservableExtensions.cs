using R3;

namespace Talvik.Common.Streams;

public static class ObservableExtensions
{
    /// <summary>Gives the newest value again whenever its own signal comes.</summary>
    public static Observable<T> RepeatWhen<T>(this Observable<T> source, Func<T, Observable<Unit>> when) =>
        source.Select(value => when(value).Select(_ => value).Prepend(value)).Switch();

    /// <summary>Subscribes anew after a failure, until it has been tried as often as the count says.</summary>
    /// <param name="onError">Whether this failure is worth another attempt.</param>
    public static Observable<TSource> OnErrorRetry<TSource, TException>(this Observable<TSource> source, Func<TException, bool>? onError,
        int retryCount, IRetryStrategy? strategy = null, TimeProvider? delayScheduler = null) where TException : Exception
    {
        return Observable.Defer(() =>
        {
            int attempts = 0;
            Observable<TSource> guarded = null!;
            guarded = source.OnErrorResumeAsFailure().Catch<TSource, TException>(error =>
            {
                if (onError?.Invoke(error) == false || ++attempts >= retryCount) return Observable.Throw<TSource>(error);
                var delay = strategy?.GetNextDelay() ?? TimeSpan.Zero;
                return delay > TimeSpan.Zero
                    ? guarded.DelaySubscription(delay, delayScheduler ?? ObservableSystem.DefaultTimeProvider)
                    : guarded;
            });
            return guarded.Trampoline();
        });
    }
}
