using Engine.Content;

namespace Talvik.DebugTools.Errors;

/// <summary>Where error reports go. So far they go nowhere.</summary>
public sealed class ErrorReportConfig : Asset;
