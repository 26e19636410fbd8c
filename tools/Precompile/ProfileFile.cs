/*
 * Collects methods in groups and writes them as an assembly whose methods only list tokens. Add
 * turns a method into a reference with the help of TypeReferences, which shares the metadata
 * builder, and files it under the assemblies that its type and arguments name. Write comes once,
 * after the last Add, and lays out the groups as methods of the module.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Precompile;

/// <summary>
/// Writes the file that tells the ahead-of-time compiler which methods a program used. It is an assembly that never runs: its first
/// method names groups, and each group is a method that names those used.
/// </summary>
internal sealed class ProfileFile
{
    private readonly MetadataBuilder _metadata = new();
    private readonly TypeReferences _types;
    private readonly SortedDictionary<string, List<EntityHandle>> _groups = new(StringComparer.Ordinal);

    public ProfileFile() => _types = new TypeReferences(_metadata);

    public int Count => _groups.Values.Sum(static group => group.Count);

    /// <summary>Leaves out a method whose signature has modifiers, which are rare.</summary>
    public void Add(MethodBase method)
    {
        // A reference needs the signature as it was declared: Add of a list of int still takes T
        // there, while the int stands in the declaring type.
        var definition = method.Module.ResolveMethod(method.MetadataToken)!;
        if (_types.Signature(definition) is not { } signature) return;
        // Signature names assemblies too, so the set is emptied after it and then holds those of
        // the declaring type and of the method's own arguments.
        _types.Assemblies.Clear();
        EntityHandle reference = _metadata.AddMemberReference(_types.Get(method.DeclaringType!), _metadata.GetOrAddString(method.Name), signature);
        if (method.IsGenericMethod) reference = _metadata.AddMethodSpecification(reference, _types.Arguments(method.GetGenericArguments()));
        // The compiler reads only groups whose assemblies it knows all; the first is the one that has the method.
        string home = TypeReferences.AssemblyOf(method.DeclaringType!);
        // A list of a type from Talvik goes to System.Private.CoreLib;Talvik, but a list of int to
        // System.Private.CoreLib alone, as primitives name no assembly.
        string group = string.Join(';', [home, .. _types.Assemblies.Where(name => name != home)]);
        if (!_groups.TryGetValue(group, out var members)) _groups.Add(group, members = []);
        members.Add(reference);
    }

    public void Write(string file)
    {
        var name = _metadata.GetOrAddString(Path.GetFileNameWithoutExtension(file));
        _metadata.AddModule(0, name, _metadata.GetOrAddGuid(Guid.Empty), default, default);
        _metadata.AddAssembly(name, new Version(1, 0), default, default, default, default);
        _metadata.AddTypeDefinition(default, default, _metadata.GetOrAddString("<Module>"), default,
            MetadataTokens.FieldDefinitionHandle(1), MetadataTokens.MethodDefinitionHandle(1));

        var code = new MethodBodyStreamEncoder(new BlobBuilder());
        var groups = new InstructionEncoder(new BlobBuilder());
        // Row 1 is the dictionary, so the groups take rows 2, 3 and on. Their tokens are used here
        // before the methods exist. This works because both loops follow the same sorted keys and
        // the dictionary is added first; another order would make the names point to the wrong
        // groups.
        int row = 1;
        foreach (string group in _groups.Keys)
        {
            groups.LoadString(_metadata.GetOrAddUserString(group));
            Name(groups, MetadataTokens.MethodDefinitionHandle(++row));
        }
        AddMethod("AssemblyDictionary", code, groups);
        foreach (var (group, members) in _groups)
        {
            var named = new InstructionEncoder(new BlobBuilder());
            foreach (var member in members) Name(named, member);
            AddMethod(group, code, named);
        }

        var image = new BlobBuilder();
        new ManagedPEBuilder(PEHeaderBuilder.CreateLibraryHeader(), new MetadataRootBuilder(_metadata), code.Builder,
            deterministicIdProvider: static _ => default).Serialize(image);
        // Opened after the image is complete, so an error while building it leaves an existing
        // file as it was.
        using var stream = File.Create(file);
        image.WriteContentTo(stream);
    }

    private static void Name(InstructionEncoder code, EntityHandle what)
    {
        code.OpCode(ILOpCode.Ldtoken);
        code.Token(what);
        code.OpCode(ILOpCode.Pop);
    }

    private void AddMethod(string name, MethodBodyStreamEncoder code, InstructionEncoder body)
    {
        body.OpCode(ILOpCode.Ret);
        var signature = new BlobBuilder();
        new BlobEncoder(signature).MethodSignature().Parameters(0, static result => result.Void(), static _ => { });
        _metadata.AddMethodDefinition(MethodAttributes.Public | MethodAttributes.Static, MethodImplAttributes.IL,
            _metadata.GetOrAddString(name), _metadata.GetOrAddBlob(signature), code.AddMethodBody(body), MetadataTokens.ParameterHandle(1));
    }
}
