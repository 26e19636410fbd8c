/*
 * Compiles the shaders of the world in small steps and combines them into passes, each a shader
 * with the settings it is drawn with. BuildNext does one step a call: eight shaders that go into
 * _built, then Finish, which makes the passes and the two shaders for sky and effects. Until
 * AreReady is true the passes are null, and StagePainter reads Sky and Sprites in its constructor,
 * so it has to be made later.
 */
using Engine.Desktop.Card;

namespace Engine.Desktop.Drawing;

/// <summary>The ways to draw the meshes of rooms, or of figures.</summary>
internal sealed record MeshPasses(Pass Picture, Pass Lines, Pass FadingDepth, Pass FadingPicture, Pass FadingLines)
{
    public MeshPasses(WorldShader picture, WorldShader lines, bool forRooms) : this(
        new Pass(picture, forRooms),
        new Pass(lines, forRooms) { BackSides = true },
        new Pass(picture, forRooms) { DepthOnly = true },
        new Pass(picture, forRooms) { Blended = true },
        new Pass(lines, forRooms) { BackSides = true, Blended = true })
    {
    }
}

/// <summary>All shaders of the world. They are built one by one, so that a loading screen can show meanwhile.</summary>
internal sealed class WorldPasses(DrawingQuality quality)
{
    public const int MostBones = 16, MostLamps = 8, MostEffectLamps = 2;

    /// <summary>
    /// Mesh has to stand before LitMesh, which copies it: static fields are set in the order of the
    /// text.
    /// </summary>
    private static readonly string[] Mesh = ["common.glsl", "mesh.vert.glsl"], LitMesh = [.. Mesh, "lamps.vert.glsl", "shadow.frag.glsl"],
        Common = ["common.glsl"];
    /// <summary>
    /// The dot makes the size a floating-point number in GLSL.
    /// </summary>
    private static readonly string ShadowSize = $"SHADOW_SIZE {ShadowMap.Size}.", Bones = $"BONES {MostBones}", OneBone = "BONES 1";

    /// <summary>
    /// Its count is the next step of BuildNext, and Finish picks shaders by their place, so a step
    /// put in between shifts both.
    /// </summary>
    private readonly List<WorldShader> _built = [];

    public bool AreReady => Sprites != null;

    public Pass Shadows { get; private set; } = null!;
    public MeshPasses Figures { get; private set; } = null!;
    /// <summary>
    /// What others hide of a figure, as an even veil with a firm outline: the first notes the veil, the second paints both.
    /// </summary>
    public Pass HiddenVeil { get; private set; } = null!;
    public Pass HiddenShape { get; private set; } = null!;
    public MeshPasses Rooms { get; private set; } = null!;
    /// <summary>For scenery that catches no shadows.</summary>
    public MeshPasses Backdrops { get; private set; } = null!;
    public ShaderProgram Sky { get; private set; } = null!;
    public ShaderProgram? Sprites { get; private set; }

    public void BuildNext()
    {
        string taps = $"TAPS {quality.ShadowTaps}", effectLamps = $"LAMPS {MostEffectLamps}";
        switch (_built.Count)
        {
            case 0: Build("room", LitMesh, OneBone, taps, effectLamps, ShadowSize); break;
            case 1: Build("figure", LitMesh, Bones, taps, $"LAMPS {MostLamps}", ShadowSize); break;
            case 2: Build("depth", Mesh, Bones); break;
            case 3: Build("outline", Mesh, Bones); break;
            case 4: Build("outline", Mesh, OneBone); break;
            case 5: Build("room", LitMesh, OneBone, "TAPS 0", effectLamps, ShadowSize); break;
            case 6: Build("hidden", Mesh, Bones); break;
            // Not through Build, since the vertex and fragment shaders have different names here.
            case 7: _built.Add(new WorldShader(new ShaderProgram("outline.vert", "hidden.frag", Mesh, Bones))); break;
            // Finish adds nothing to _built, so the count stays 8 and only AreReady keeps it from
            // running again.
            case 8 when !AreReady: Finish(); break;
        }
    }

    private void Build(string name, string[] shared, params ReadOnlySpan<string> defines) =>
        _built.Add(new WorldShader(new ShaderProgram(name + ".vert", name + ".frag", shared, defines)));

    private void Finish()
    {
        Rooms = new MeshPasses(_built[0], _built[4], forRooms: true);
        Figures = new MeshPasses(_built[1], _built[3], forRooms: false);
        Shadows = new Pass(_built[2], ForRooms: false) { BackSides = true }; // a tiny bias is enough then
        HiddenVeil = new Pass(_built[6], ForRooms: false) { OverAll = true, NotesCover = true };
        HiddenShape = new Pass(_built[7], ForRooms: false) { OverAll = true, BackSides = true, Once = true };
        // The lines shader is shared with Rooms; the picture shader, built with TAPS 0, tells the
        // two apart.
        Backdrops = new MeshPasses(_built[5], _built[4], forRooms: true);
        Sky = new ShaderProgram("sky.vert", "sky.frag", Common, OneBone);
        // Must be set last, since AreReady turns true with it.
        Sprites = new ShaderProgram("sprite.vert", "sprite.frag", Common, OneBone);
    }
}
