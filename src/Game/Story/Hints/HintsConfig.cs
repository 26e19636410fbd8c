namespace Talvik.Hints;

/// <summary>Which hints a lost run shows.</summary>
public struct HintsConfig
{
    public HintContext FailureScreenContext;
    public int FailureScreenHintNumber;
}
