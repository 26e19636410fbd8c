namespace Engine.Content;

public static class AssetCopy
{
    private static readonly ValueCopy Values = new(new Dictionary<object, object>());

    /// <summary>
    /// A fresh asset of the same kind and name with authored values of its own, for one user who changes it. Assets that it refers to stay
    /// shared.
    /// </summary>
    public static T Copy<T>(this T asset) where T : Asset
    {
        var copy = (T)Activator.CreateInstance(asset.GetType(), nonPublic: true)!;
        Values.TakeFields(asset, copy);
        copy.AssetName = asset.AssetName;
        return copy;
    }
}
