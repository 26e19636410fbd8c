namespace Talvik.Collection;

/// <summary>One half of the switch between heroes and summons.</summary>
public sealed class CollectionScreenTabModel
{
    public bool Selected;
    public Action? OnClicked;
}
