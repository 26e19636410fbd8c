namespace Engine.Content;

/// <summary>A piece of authored data. There is one shared instance of each, compared by identity.</summary>
public abstract class Asset
{
    /// <summary>The path of its file without the ending; one written inside another is named owner#path.</summary>
    public string AssetName { get; internal set; } = "";

    public override string ToString() => AssetName.Length > 0 ? AssetName : GetType().Name;
}
