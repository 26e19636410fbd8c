namespace Talvik.Common.Streams;

/// <summary>Stands where something to release is expected and there is nothing.</summary>
public sealed class DummyDisposable : IDisposable
{
    public void Dispose()
    {
    }
}
