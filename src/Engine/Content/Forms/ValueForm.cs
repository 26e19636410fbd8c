using System.Text.Json.Nodes;
using Engine.Content.Loading;
using Engine.Content.Schema;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>How values of a type are written in content files.</summary>
internal abstract class ValueForm
{
    /// <summary>Reports what is wrong and gives nothing then.</summary>
    public abstract object? Read(SourceValue written, Reading reading);

    /// <summary>What is written when one builds on another: values are replaced as a whole, records part by part.</summary>
    public virtual SourceValue Change(SourceValue old, SourceValue change, Reading reading) => change;

    /// <summary>This form's JSON schema, for editors.</summary>
    public abstract JsonObject Describe(SchemaWriter schema);
}
