using Engine.Content;

namespace Engine.Ui;

/// <summary>Keeps the files that the paint box reads by itself out of the library of assets.</summary>
public sealed class PaintFiles : IContentFormat
{
    public bool Reads(string path) => path == PaintBox.LookFile || path == PaintBox.IconFile || path.StartsWith(PaintBox.ArtFolder + "/", StringComparison.Ordinal);

    public void Read(ContentFile file)
    {
    }
}
