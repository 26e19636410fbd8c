namespace Talvik.Barks;

// STAND-IN: what heroes call out, and when
public sealed class BarkService
{
    public void ClearBarks()
    {
    }
}
