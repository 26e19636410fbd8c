/*
 * Pairs a finding's text with its severity, which picks the log level; the alias keeps the
 * engine's log apart from the Log method here.
 */
using GameLog = Engine.Diagnostics.Log;

namespace Talvik.Common.Text;

/// <summary>Something that a check of authored data found.</summary>
public readonly record struct Issue(Severity Severity, string Text)
{
    public static void Log(Issue issue, object? context = null)
    {
        switch (issue.Severity)
        {
            case Severity.Error:
                GameLog.Error(issue.Text, context);
                break;
            case Severity.Warning:
                GameLog.Warning(issue.Text, context);
                break;
            // None is logged as information too.
            default:
                GameLog.Info(issue.Text, context);
                break;
        }
    }

    /// <summary>
    /// An empty sequence gives None, the enum's zero value. Max relies on severities being declared
    /// in rising order.
    /// </summary>
    public static Severity MaxSeverity(IEnumerable<Issue> issues) => issues.Select(static issue => issue.Severity).DefaultIfEmpty().Max();
}
