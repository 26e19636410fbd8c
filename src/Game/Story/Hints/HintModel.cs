namespace Talvik.Hints;

/// <summary>A line to read while there is nothing to do.</summary>
public sealed class HintModel
{
    public bool ShowIcon;
    public string HintText = "";
}
