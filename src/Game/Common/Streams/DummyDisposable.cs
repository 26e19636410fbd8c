namespace Talvik.Common.Streams;

/// <summary>A disposable that does nothing.</summary>
public sealed class DummyDisposable : IDisposable
{
    public void Dispose()
    {
    }
}
