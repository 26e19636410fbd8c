/*
 * Walks the IL bytes of each method and constructor a type declares, then those of its nested
 * types, and yields a method for each instruction that names one. A method called twice comes
 * twice.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Game.Tests;

/// <summary>Reads from compiled code which methods a type calls or hands on, in its lambdas and tasks too.</summary>
internal static class CompiledCalls
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Keyed by the signed value: two-byte codes are negative, so FE 01 is found under -511.
    /// </summary>
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    /// <summary>
    /// Lambdas and async methods are compiled into nested types, so without this descent their
    /// calls would be missed.
    /// </summary>
    public static IEnumerable<MethodBase> Of(Type type) => type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)).SelectMany(Of)
        .Concat(type.GetNestedTypes(Own).SelectMany(Of));

    private static IEnumerable<MethodBase> Of(MethodBase caller)
    {
        // Abstract methods have no body and yield nothing.
        byte[] code = caller.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int at = 0; at < code.Length;)
        {
            const byte longCode = 0xFE;
            var operation = Codes[code[at] == longCode ? (short)(longCode << 8 | code[at + 1]) : code[at]];
            at += operation.Size;
            // This operand kind covers calls, constructor calls and the loading of a method for a
            // delegate. Generic arguments are passed along because a token may refer to them.
            if (operation.OperandType == OperandType.InlineMethod)
                yield return caller.Module.ResolveMethod(BitConverter.ToInt32(code, at), caller.DeclaringType!.GetGenericArguments(),
                    caller.IsGenericMethod ? caller.GetGenericArguments() : null)!;
            // Skips the operand; a wrong size would make the next read start amid an instruction.
            // A switch holds a count and four bytes per target, so three targets take 16.
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
