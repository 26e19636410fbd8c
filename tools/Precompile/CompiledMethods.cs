using System.Collections.Concurrent;
using System.Diagnostics.Tracing;
using System.Reflection;

namespace Precompile;

/// <summary>Listens to what the runtime compiles while the program runs.</summary>
internal sealed class CompiledMethods : EventListener
{
    private const string Runtime = "Microsoft-Windows-DotNETRuntime", Compiled = "MethodLoadVerbose";
    private const EventKeywords Compiler = (EventKeywords)0x10;
    private const uint Dynamic = 1, IsGeneric = 2;
    private const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>
    /// The runtime gives no public way from a handle to a method of a generic type with its arguments, but has one of its own.
    /// </summary>
    private static readonly MethodInfo InfoOf = typeof(RuntimeMethodHandle).GetMethod("GetMethodInfo", Hidden)!,
        MethodOf = typeof(object).Assembly.GetType("System.RuntimeType")!.GetMethods(Hidden)
            .Single(static method => method.Name == "GetMethodBase" && method.GetParameters().Length == 1);

    private readonly ConcurrentDictionary<nint, byte> _found = [];

    /// <summary>Instances of generic methods, and methods of instances of generic types. Publishing finds all others by itself.</summary>
    public IEnumerable<MethodBase> Generic() =>
        _found.Keys.Select(Find).OrderBy(static method => $"{method.DeclaringType} {method}", StringComparer.Ordinal);

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name == Runtime) EnableEvents(source, EventLevel.Verbose, Compiler);
    }

    protected override void OnEventWritten(EventWrittenEventArgs told)
    {
        if (told.EventName?.StartsWith(Compiled, StringComparison.Ordinal) != true) return;
        uint flags = (uint)told.Payload![5]!;
        if ((flags & (Dynamic | IsGeneric)) == IsGeneric) _found.TryAdd((nint)(ulong)told.Payload[0]!, 0);
    }

    private static MethodBase Find(nint handle) =>
        (MethodBase)MethodOf.Invoke(null, [InfoOf.Invoke(RuntimeMethodHandle.FromIntPtr(handle), null)])!;
}
