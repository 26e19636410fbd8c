using Engine.Diagnostics;
using Engine.Objects;
using R3;

namespace Talvik.Common.Objects;

/// <summary>Keeps scene objects that are not needed now, hidden, for the next who needs one.</summary>
public abstract class ObjectPool<T> : IDisposable where T : Behaviour
{
    private readonly Queue<T> _idle = [];
    private IDisposable? _shrinkTimer;

    /// <summary>How many are idle.</summary>
    public int Count => _idle.Count;

    public T Rent()
    {
        T? instance;
        while (_idle.TryDequeue(out instance) && EngineObjectUtils.IsNull(instance)) { }
        instance ??= CreateInstance();
        OnBeforeRent(instance);
        return instance;
    }

    public void Return(T instance)
    {
        if (_idle.Contains(instance))
        {
            Log.Error("Returning instance that is already in queue", instance);
            return;
        }
        OnBeforeReturn(instance);
        _idle.Enqueue(instance);
    }

    /// <summary>Destroys idle ones until only this share of them is left, and never fewer than the minimum.</summary>
    public void Shrink(float keepRatio, int minimum)
    {
        int kept = Math.Max(minimum, (int)(_idle.Count * keepRatio));
        while (_idle.Count > kept) OnClear(_idle.Dequeue());
    }

    public void Clear() => Shrink(0, 0);

    /// <summary>Shrinks again and again until disposed.</summary>
    public IDisposable StartShrinkTimer(TimeSpan interval, float keepRatio, int minimum)
    {
        _shrinkTimer?.Dispose();
        return _shrinkTimer = Observable.Interval(interval).Subscribe(_ => Shrink(keepRatio, minimum));
    }

    public virtual void Dispose()
    {
        _shrinkTimer?.Dispose();
        Clear();
        GC.SuppressFinalize(this);
    }

    protected abstract T CreateInstance();
    protected virtual void OnBeforeRent(T instance) => instance.Object.Active = true;
    protected virtual void OnBeforeReturn(T instance) => instance.Object.Active = false;

    /// <summary>Called for an instance that leaves the pool for good.</summary>
    protected virtual void OnClear(T instance)
    {
        if (instance.Exists()) instance.Object.Destroy();
    }
}
