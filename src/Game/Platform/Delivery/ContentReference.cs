using Engine.Content;

namespace Talvik.Delivery;

/// <summary>Names something that is delivered: an asset, or one that is written inside it.</summary>
public readonly record struct ContentReference(string AssetID, string SubObjectName = "") : IWrittenAs<ContentReference, Asset>
{
    private const char InnerMark = '#';

    public string Key => AssetID + SubObjectName;

    public static ContentReference FromWritten(Asset written) => To(written);

    public static ContentReference To(Asset asset)
    {
        int inner = asset.AssetName.IndexOf(InnerMark);
        return inner < 0 ? new ContentReference(asset.AssetName) : new ContentReference(asset.AssetName[..inner], asset.AssetName[inner..]);
    }

    public override string ToString() => Key;
}
