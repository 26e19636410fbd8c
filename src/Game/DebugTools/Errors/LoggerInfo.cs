using Engine.Diagnostics;

namespace Talvik.DebugTools.Errors;

/// <summary>A message that a tester may want to report.</summary>
public sealed record LoggerInfo(LogKind Type, string Message, string StackTrace);
