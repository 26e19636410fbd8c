using Engine.Content;

namespace Talvik.Delivery;

/// <summary>Folders that are delivered together.</summary>
public sealed class ContentPack : Asset
{
    /// <summary>The pack's folders, relative to the content folder.</summary>
    [Authored(Required = true)] private string[] _folders = [];

    public IReadOnlyList<string> Folders => _folders;

    public bool Holds(string asset) => Array.Exists(_folders, folder => asset.StartsWith(folder + "/", StringComparison.Ordinal));
}
