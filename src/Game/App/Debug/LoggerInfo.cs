using Engine.Diagnostics;

namespace Talvik.Debug;

/// <summary>A message that a tester may want to report.</summary>
public sealed record LoggerInfo(LogKind Type, string Message, string StackTrace);
