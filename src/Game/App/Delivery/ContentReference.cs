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
        int inner = asset.Name.IndexOf(InnerMark);
        return inner < 0 ? new ContentReference(asset.Name) : new ContentReference(asset.Name[..inner], asset.Name[inner..]);
    }

    public override string ToString() => Key;
}
