using Engine.Content;

namespace Talvik.Tutorials;

// STAND-IN: a tutorial with its conditions and steps
public sealed class TutorialDefinition : Asset
{
    [Authored(IsId = true)] public string Id = "";
    public int Index;
}
