namespace Talvik.Hints;

/// <summary>A short tip to read while there is nothing to do.</summary>
public sealed class GameHint
{
    public string Text = "";
    public HintContext Context;

    /// <summary>By which authors know it.</summary>
    public string Name => Text;
}
