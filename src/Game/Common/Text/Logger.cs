using Engine.Values;

namespace Talvik.Common.Text;

/// <summary>
/// Lines of one feature, which can be switched off together. All of them are plain lines; prefix and colour are for whoever shows them.
/// </summary>
public sealed class Logger(string? prefix, Colour color, bool enabled)
{
    public Logger() : this(null, default, false)
    {
    }

    public string? Prefix { get; set; } = prefix;
    public Colour Color { get; set; } = color;
    public bool Enabled { get; set; } = enabled;

    public void Log(string message) => Write(message);
    public void LogWarning(string message) => Write(message);
    public void LogError(string message) => Write(message);

    private void Write(string message)
    {
        if (Enabled) Engine.Diagnostics.Log.Info(message);
    }
}
