using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <summary>The copy of a texture on the graphics card. It goes when the texture is forgotten.</summary>
internal sealed unsafe class CardTexture
{
    private readonly Discarded _discarded;
    private int _version;

    public CardTexture(Texture texture, Discarded discarded)
    {
        _discarded = discarded;
        // A page of the atlas is large and nearly empty at first: only the rows that were painted are sent, by the first update.
        bool isWhole = texture.Version == 0;
        fixed (byte* pixels = texture.Pixels)
            Id = Rlgl.LoadTexture(isWhole ? pixels : null, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Smooth(Id);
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

    public static void Smooth(uint texture)
    {
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }
}
