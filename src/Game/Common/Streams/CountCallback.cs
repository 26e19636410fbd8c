namespace Talvik.Common.Streams;

/// <summary>Runs an action once, when it has been counted down to 0.</summary>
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

    /// <summary>Runs the action if the count is 0, even if it has run before.</summary>
    public void CheckTrigger()
    {
        if (Count != 0) return;
        _onCountToZero?.Invoke();
        _triggered = true;
    }
}
