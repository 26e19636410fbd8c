namespace Talvik.Barks;

// STAND-IN: what heroes call out, and when. Who becomes another hero takes over their lines
public sealed class BarkService
{
    public void ClearBarks()
    {
    }
}
