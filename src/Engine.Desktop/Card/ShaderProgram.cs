using System.Reflection;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <summary>
/// A pair of shader files, built with the defines given. Variants are built, not switched: software renderers never skip an if on a
/// uniform.
/// </summary>
internal sealed unsafe class ShaderProgram
{
    private const int Vector2Kind = 1, Vector4Kind = 3, WholeKind = 4;

    private readonly uint _id;

    /// <param name="shared">
    /// Files that come before both shaders; those named .vert.glsl only before the first, .frag.glsl only before the second.
    /// </param>
    public ShaderProgram(string vertex, string fragment, ReadOnlySpan<string> shared, params ReadOnlySpan<string> defines)
    {
        var header = new System.Text.StringBuilder("#version 330\n");
        foreach (string define in defines) header.Append("#define ").Append(define).Append('\n');
        string vertexCode = header + Join(shared, ".frag.glsl") + Read(vertex),
            fragmentCode = header + Join(shared, ".vert.glsl") + Read(fragment);
        var (first, second) = (Marshal.StringToCoTaskMemUTF8(vertexCode), Marshal.StringToCoTaskMemUTF8(fragmentCode));
        _id = Rlgl.LoadShaderCode((sbyte*)first, (sbyte*)second);
        Marshal.FreeCoTaskMem(first);
        Marshal.FreeCoTaskMem(second);
        // It would draw nothing, silently.
        if (_id == 0) throw new InvalidOperationException($"{vertex} with {fragment} does not compile; the log says why");
    }

    public void Use() => Rlgl.EnableShader(_id);

    /// <summary>-1 for names that the shader does not use; setting those does nothing.</summary>
    public int Find(string name)
    {
        nint text = Marshal.StringToCoTaskMemUTF8(name);
        int place = Rlgl.GetLocationUniform(_id, (sbyte*)text);
        Marshal.FreeCoTaskMem(text);
        return place;
    }

    public static void Set(int place, int value) => Rlgl.SetUniform(place, &value, WholeKind, 1);

    public static void Set(int place, Vector2 value) => Rlgl.SetUniform(place, &value, Vector2Kind, 1);

    public static void Set(int place, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values) Rlgl.SetUniform(place, first, Vector4Kind, values.Length);
    }

    private static string Join(ReadOnlySpan<string> files, string otherShader)
    {
        var text = new System.Text.StringBuilder();
        foreach (string file in files)
            if (!file.EndsWith(otherShader, StringComparison.Ordinal)) text.Append(Read(file));
        return text.ToString();
    }

    private static string Read(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(name)
            ?? throw new InvalidOperationException($"there is no shader file {name}");
        return new StreamReader(stream).ReadToEnd();
    }
}
