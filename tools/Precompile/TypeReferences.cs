/*
 * Turns reflection types and signatures into handles and blobs of one metadata builder. Get and
 * Write call each other: Get makes a row for a type and has Write encode generic instances, arrays
 * and pointers, while Write calls Get for the named types inside them. On the way Get notes
 * assemblies in Assemblies, which the caller empties before it starts to collect.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Precompile;

/// <summary>Names types of loaded assemblies in the metadata of another.</summary>
internal sealed class TypeReferences(MetadataBuilder metadata)
{
    private readonly Dictionary<string, AssemblyReferenceHandle> _assemblies = [];
    private readonly Dictionary<Type, EntityHandle> _types = [];

    /// <summary>All that were named since this was last emptied.</summary>
    public SortedSet<string> Assemblies { get; } = new(StringComparer.Ordinal);

    public static string AssemblyOf(Type type) => type.Assembly.GetName().Name!;

    public EntityHandle Get(Type type)
    {
        if (type.IsConstructedGenericType || type.HasElementType)
        {
            // Encoded even for a known type, since Write passes the parts to Get, which notes
            // their assemblies again after the set was emptied. Looking in the cache first would
            // leave them out.
            var blob = new BlobBuilder();
            Write(new BlobEncoder(blob).TypeSpecificationSignature(), type);
            return _types.TryGetValue(type, out var known) ? known
                : _types[type] = metadata.AddTypeSpecification(metadata.GetOrAddBlob(blob));
        }
        Assemblies.Add(AssemblyOf(type));
        if (_types.TryGetValue(type, out var found)) return found;
        // A nested type hangs on the reference to its outer type and carries no namespace; any
        // other hangs on its assembly.
        EntityHandle scope = type.DeclaringType is { } outer ? Get(outer) : Assembly(AssemblyOf(type));
        var space = type.IsNested ? default : metadata.GetOrAddString(type.Namespace ?? "");
        return _types[type] = metadata.AddTypeReference(scope, space, metadata.GetOrAddString(type.Name));
    }

    public BlobHandle Arguments(Type[] arguments)
    {
        var blob = new BlobBuilder();
        var encoder = new BlobEncoder(blob).MethodSpecificationSignature(arguments.Length);
        foreach (var argument in arguments) Write(encoder.AddArgument(), argument);
        return metadata.GetOrAddBlob(blob);
    }

    /// <returns>Null if it has modifiers.</returns>
    public BlobHandle? Signature(MethodBase definition)
    {
        var parameters = definition.GetParameters();
        var result = (definition as MethodInfo)?.ReturnParameter;
        // The result is null for a constructor, hence the question mark. The setter of an init
        // property is left out, as its void result has a required modifier.
        if (parameters.Append(result).Any(static parameter => parameter?.GetRequiredCustomModifiers().Length > 0)) return null;
        var blob = new BlobBuilder();
        new BlobEncoder(blob)
            .MethodSignature(default, definition.IsGenericMethod ? definition.GetGenericArguments().Length : 0, !definition.IsStatic)
            .Parameters(parameters.Length, out var returned, out var taken);
        if (result == null || result.ParameterType == typeof(void)) returned.Void();
        else WriteReferred(returned.Type, result.ParameterType);
        foreach (var parameter in parameters) WriteReferred(taken.AddParameter().Type, parameter.ParameterType);
        return metadata.GetOrAddBlob(blob);
    }

    private AssemblyReferenceHandle Assembly(string name) => _assemblies.TryGetValue(name, out var known)
        ? known
        : _assemblies[name] = metadata.AddAssemblyReference(metadata.GetOrAddString(name), new Version(0, 0), default, default, default, default);

    /// <summary>
    /// The encoder takes by-reference as a flag, so a ref int becomes true and then int. Write
    /// itself would throw on a by-reference type.
    /// </summary>
    private void WriteReferred(Func<bool, SignatureTypeEncoder> encoder, Type type) =>
        Write(encoder(type.IsByRef), type.IsByRef ? type.GetElementType()! : type);

    /// <summary>
    /// The order matters: void* precedes other pointers because void has no branch of its own, and
    /// plain arrays precede the test that throws for arrays of several dimensions.
    /// </summary>
    private void Write(SignatureTypeEncoder into, Type type)
    {
        if (type.IsGenericMethodParameter) into.GenericMethodTypeParameter(type.GenericParameterPosition);
        else if (type.IsGenericTypeParameter) into.GenericTypeParameter(type.GenericParameterPosition);
        else if (type == typeof(void*)) into.VoidPointer();
        else if (type.IsPointer) Write(into.Pointer(), type.GetElementType()!);
        else if (type.IsSZArray) Write(into.SZArray(), type.GetElementType()!);
        else if (type.IsConstructedGenericType || type.IsGenericTypeDefinition)
        {
            // Within its own members a generic type appears as its definition. The arguments are
            // then its own parameters, so a list of T is written with type parameter 0.
            var arguments = type.GetGenericArguments();
            var encoder = into.GenericInstantiation(Get(type.GetGenericTypeDefinition()), arguments.Length, type.IsValueType);
            foreach (var argument in arguments) Write(encoder.AddArgument(), argument);
        }
        else if (type.IsPrimitive) into.PrimitiveType(Primitive(type));
        else if (type == typeof(string)) into.String();
        else if (type == typeof(object)) into.Object();
        else if (type.HasElementType || type.IsFunctionPointer) throw new NotSupportedException($"{type} has no place in a profile yet.");
        else into.Type(Get(type), type.IsValueType);
    }

    private static PrimitiveTypeCode Primitive(Type type) =>
        type == typeof(nint) ? PrimitiveTypeCode.IntPtr
        : type == typeof(nuint) ? PrimitiveTypeCode.UIntPtr
        : Enum.Parse<PrimitiveTypeCode>(type.Name);
}
