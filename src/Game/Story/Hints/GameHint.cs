namespace Talvik.Hints;

/// <summary>A short tip to read while there is nothing to do.</summary>
public sealed class GameHint
{
    public string Text = "";
    public HintContext Context;

    /// <summary>The hint's name, for authors.</summary>
    public string Name => Text;
}
