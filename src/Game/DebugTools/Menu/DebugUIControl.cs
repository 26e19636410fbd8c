using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

/// <summary>A control of the debug menu. It has one handler at a time, and can be set up while its page has never been shown.</summary>
public abstract class DebugUIControl<T> : UiBehaviour
{
    private IDisposable? _handler;

    protected abstract Observable<T> Changes { get; }

    /// <summary>Replaces the handler; null removes it.</summary>
    public void Handle(Action<T>? handler)
    {
        _handler?.Dispose();
        _handler = handler == null ? null : Changes.Subscribe(handler);
    }
}
