using R3;

namespace Engine.Streams;

/// <summary>A value that others watch. A newcomer gets the present value at once; every write is delivered, equal ones too.</summary>
public sealed class CurrentValue<T>(T value) : Event<T>
{
    private T _value = value;

    public T Value
    {
        get => _value;
        set => Publish(value);
    }

    public override void Publish(T value)
    {
        _value = value;
        base.Publish(value);
    }

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        var subscription = base.SubscribeCore(observer);
        if (!observer.IsDisposed) observer.OnNext(_value);
        return subscription;
    }
}
