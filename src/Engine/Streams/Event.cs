using Engine.Objects;
using R3;

namespace Engine.Streams;

/// <summary>
/// A stream that others publish into. Every value reaches every observer at once and in the order of subscription.
/// When an observer publishes in turn, those behind it still see the older value first.
/// </summary>
public class Event<T> : Observable<T>, IDisposable
{
    private readonly List<Subscription?> _observers = [];
    private readonly Queue<Delivery> _deliveries = new();
    private Delivery? _spare;
    private bool _ended, _hasGaps;

    /// <summary>Returns when every observer that was there has had the value.</summary>
    public virtual void Publish(T value)
    {
        if (_ended || _observers.Count == 0) return;
        var own = _spare ?? new Delivery(); // kept, since some streams publish every frame
        _spare = null;
        own.Begin(value, _observers.Count);
        _deliveries.Enqueue(own);
        while (!own.Done) Step();
        own.Value = default!;
        _spare = own;
    }

    /// <summary>Completes the stream for all observers; later values are ignored.</summary>
    public void Dispose()
    {
        if (_ended) return;
        _ended = true;
        foreach (var observer in _observers.ToArray()) observer?.Observer.OnCompleted(Result.Success);
        _observers.Clear();
        GC.SuppressFinalize(this);
    }

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        if (_ended)
        {
            observer.OnCompleted(Result.Success);
            return Disposable.Empty;
        }
        var subscription = new Subscription(this, observer);
        _observers.Add(subscription);
        return subscription;
    }

    /// <summary>Hands the oldest value under way to its next observer.</summary>
    private void Step()
    {
        var delivery = _deliveries.Peek();
        var observer = delivery.Next < _observers.Count ? _observers[delivery.Next] : null;
        delivery.Next++;
        if (delivery.Done) _deliveries.Dequeue();
        observer?.Observer.OnNext(delivery.Value);
        if (_deliveries.Count > 0 || !_hasGaps) return;
        _observers.RemoveAll(static observer => observer == null);
        _hasGaps = false;
    }

    private void Remove(Subscription subscription)
    {
        int place = _observers.PlaceOf(subscription);
        if (place < 0) return;
        if (_deliveries.Count == 0)
        {
            _observers.RemoveAt(place);
            return;
        }
        _observers[place] = null;
        _hasGaps = true;
    }

    private sealed class Delivery
    {
        private int _observers;

        public T Value = default!;
        public int Next;

        public bool Done => Next >= _observers;

        public void Begin(T value, int observers)
        {
            Value = value;
            Next = 0;
            _observers = observers;
        }
    }

    private sealed class Subscription(Event<T> stream, Observer<T> observer) : IDisposable
    {
        public Observer<T> Observer => observer;
        public void Dispose() => stream.Remove(this);
    }
}
