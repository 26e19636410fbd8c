using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Engine.Painting.Text;

/// <summary>
/// Finds the font files, which lie in a resource of a library, which itself is a resource of this one.
/// Nothing is run or copied: the fonts are used where the system mapped them.
/// </summary>
internal static unsafe class FontFiles
{
    public static SKData Open(FontWeight weight)
    {
        var library = (UnmanagedMemoryStream)typeof(FontFiles).Assembly.GetManifestResourceStream("Inter")!;
        using var image = new PEReader(library.PositionPointer, (int)library.Length);
        var metadata = image.GetMetadataReader();
        var entry = metadata.ManifestResources.Select(metadata.GetManifestResource)
            .First(resource => metadata.GetString(resource.Name) == "!AvaloniaResources");
        int resources = image.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress;
        byte* start = image.GetSectionData(resources).Pointer + entry.Offset;
        return Find(start + sizeof(int), *(int*)start, $"Inter-{weight}.ttf");
    }

    /// <summary>The resource is an index (its length, a version, a count, then name, offset and size of each file) and the files.</summary>
    private static SKData Find(byte* resource, int length, string name)
    {
        using var reader = new BinaryReader(new UnmanagedMemoryStream(resource, length));
        byte* files = resource + sizeof(int) + reader.ReadInt32();
        reader.ReadInt32();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            string path = reader.ReadString();
            var (offset, size) = (reader.ReadInt32(), reader.ReadInt32());
            if (path.EndsWith(name, StringComparison.Ordinal)) return SKData.Create((nint)(files + offset), size);
        }
        throw new FileNotFoundException("The typeface has no such weight.", name);
    }
}
