namespace Talvik.Common.Streams;

/// <summary>Acts once, when as many things have happened as were expected.</summary>
public sealed class CountCallback
{
    private readonly Action? _onCountToZero;
    private bool _triggered;

    public CountCallback(int count, Action? onCountToZero, bool triggerIfInitZero = true)
    {
        _onCountToZero = onCountToZero;
        Count = count;
        if (triggerIfInitZero) CheckTrigger();
    }

    /// <summary>How many are still to come.</summary>
    public int Count { get; set; }

    public void CountDown()
    {
        if (_triggered) return;
        Count--;
        CheckTrigger();
    }

    /// <summary>Acts if nothing is to come any more, even when it has acted before.</summary>
    public void CheckTrigger()
    {
        if (Count != 0) return;
        _onCountToZero?.Invoke();
        _triggered = true;
    }
}
