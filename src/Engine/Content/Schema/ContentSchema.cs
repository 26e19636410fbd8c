using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Content.Forms;

namespace Engine.Content.Schema;

/// <summary>
/// Tells editors which kinds, fields and values content files may hold, so that they can complete and check while one types.
/// </summary>
public static class ContentSchema
{
    private static readonly JsonSerializerOptions Options = new()
    { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <param name="code">Where the classes are that the files name; the engine's own are always known.</param>
    public static string Write(IEnumerable<Assembly> code)
    {
        Assembly[] all = [typeof(ContentSchema).Assembly, .. code];
        var forms = new FormIndex(new KindIndex(all));
        return new SchemaWriter(new CodeComments(all)).Write(forms.Of(typeof(Asset))).ToJsonString(Options) + "\n";
    }
}
