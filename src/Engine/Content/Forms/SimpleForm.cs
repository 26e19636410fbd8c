using Engine.Content.Loading;
using Engine.Content.Source;

namespace Engine.Content.Forms;

/// <summary>A value without parts that others could change.</summary>
/// <param name="expected">What an author has to write, as in "needs ...".</param>
/// <param name="read">Gives nothing for what does not fit.</param>
internal sealed class SimpleForm(string expected, Func<SourceValue, object?> read) : ValueForm
{
    public override object? Read(SourceValue written, Reading reading)
    {
        object? value = read(written);
        if (value == null) reading.Report(written, $"{reading.Here} needs {expected}, not {written}");
        return value;
    }
}
