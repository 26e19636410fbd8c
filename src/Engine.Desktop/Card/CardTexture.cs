using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <summary>The copy of a texture on the graphics card. It goes when the texture is forgotten.</summary>
internal sealed unsafe class CardTexture
{
    private readonly Discarded _discarded;
    private int _version;

    /// <param name="room">An empty texture of this size, if one was made ahead.</param>
    public CardTexture(Texture texture, uint? room, Discarded discarded)
    {
        _discarded = discarded;
        // A page of the atlas is large and nearly empty at first: only the rows that were painted are sent, by the first update.
        bool isWhole = texture.Version == 0;
        fixed (byte* pixels = texture.Pixels) Id = room ?? Make(texture.Width, texture.Height, isWhole ? pixels : null);
    }

    ~CardTexture() => _discarded.Texture(Id);

    public uint Id { get; }

    public void Update(Texture texture)
    {
        if (_version == texture.Version) return;
        var (first, count) = texture.TakeChangedRows(all: _version == 0);
        _version = texture.Version;
        fixed (byte* pixels = texture.Pixels)
            Rlgl.UpdateTexture(Id, 0, first, texture.Width, count, PixelFormat.UncompressedR8G8B8A8,
                pixels + (long)first * texture.Width * 4);
    }

    public static uint MakeEmpty(int width, int height) => Make(width, height, null);

    private static uint Make(int width, int height, byte* pixels)
    {
        uint id = Rlgl.LoadTexture(pixels, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Smooth(id);
        return id;
    }

    public static void Smooth(uint texture)
    {
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }
}
