namespace Talvik.Common.Text;

/// <summary>How grave a finding is, in rising order.</summary>
public enum Severity
{
    None,
    Info,
    Warning,
    Error,
}
