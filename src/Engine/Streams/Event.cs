using Engine.Objects;
using R3;

namespace Engine.Streams;

/// <summary>
/// A stream that others publish into. Every value reaches every observer at once and in the order of subscription.
/// When an observer publishes in turn, those behind it still see the older value first.
/// </summary>
public class Event<T> : Observable<T>, IDisposable
{
    // Made when they are first needed: a fighter has hundreds of streams, and nobody watches most of them.
    private List<Subscription?>? _observers;
    private Queue<Delivery>? _deliveries;
    private Delivery? _spare;
    private bool _ended, _hasGaps;

    /// <summary>Returns when every observer that was there has had the value.</summary>
    public virtual void Publish(T value)
    {
        if (_ended || _observers is not { Count: > 0 }) return;
        var own = _spare ?? new Delivery(); // kept, since some streams publish every frame
        _spare = null;
        own.Begin(value, _observers.Count);
        _deliveries ??= new Queue<Delivery>(capacity: 1);
        _deliveries.Enqueue(own);
        while (!own.Done) Step(_observers, _deliveries);
        own.Value = default!;
        _spare = own;
    }

    /// <summary>Completes the stream for all observers; later values are ignored.</summary>
    public void Dispose()
    {
        if (_ended) return;
        _ended = true;
        GC.SuppressFinalize(this);
        if (_observers == null) return;
        foreach (var observer in _observers.ToArray()) observer?.Observer.OnCompleted(Result.Success);
        _observers.Clear();
    }

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        if (_ended)
        {
            observer.OnCompleted(Result.Success);
            return Disposable.Empty;
        }
        var subscription = new Subscription(this, observer);
        (_observers ??= []).Add(subscription);
        return subscription;
    }

    /// <summary>Hands the oldest value under way to its next observer.</summary>
    private void Step(List<Subscription?> observers, Queue<Delivery> deliveries)
    {
        var delivery = deliveries.Peek();
        var observer = delivery.Next < observers.Count ? observers[delivery.Next] : null;
        delivery.Next++;
        if (delivery.Done) deliveries.Dequeue();
        observer?.Observer.OnNext(delivery.Value);
        if (deliveries.Count > 0 || !_hasGaps) return;
        observers.RemoveAll(static observer => observer == null);
        _hasGaps = false;
    }

    private void Remove(Subscription subscription)
    {
        var observers = _observers!;
        int place = observers.PlaceOf(subscription);
        if (place < 0) return;
        if (_deliveries is not { Count: > 0 })
        {
            observers.RemoveAt(place);
            return;
        }
        observers[place] = null;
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
