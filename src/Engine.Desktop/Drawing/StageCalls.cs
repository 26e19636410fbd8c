/*
 * Turns a view of a stage into what StagePainter needs for one frame: values for the scene, lamps
 * and sky, the mesh of the effects and three ordered lists of draw calls. Read does it all: Choose
 * picks the figures that have a mesh and packs their paint and bones into one shared array, then
 * WriteCalls sorts them into shadows, solids and fading. A draw call holds only a place in that
 * array, so it is good until the next Read, which overwrites the array and refills the lists.
 */
using Engine.Desktop.Card;
using Engine.Figures;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>What one view of a stage asks of the graphics card, as plain lists that are filled anew in every frame.</summary>
internal sealed class StageCalls
{
    /// <summary>What the ball around a figure grows by, so that no pose reaches out of it.</summary>
    private const float RoomForPoses = 1.5f;

    private const int ValuesBeforeBones = 4, RowsOfBone = 3;

    private readonly CornerBuffer<SpriteCorner> _sprites = new(
        new CornerField(3, Rlgl.FLOAT, 0), new CornerField(4, Rlgl.FLOAT, SpriteCorner.ReachPlace),
        new CornerField(2, Rlgl.FLOAT, SpriteCorner.MaskPlace), new CornerField(4, Rlgl.UNSIGNED_BYTE, SpriteCorner.ColourPlace));
    private readonly List<Chosen> _chosen = [], _hidden = [];
    private Vector4[] _values = new Vector4[1024];
    private int _valueCount;

    public List<DrawCall> Shadows { get; } = [];
    public List<DrawCall> Solids { get; } = [];
    public List<DrawCall> Fading { get; } = [];

    public SceneValues Scene { get; private set; }
    public SceneValues RoomScene { get; private set; }
    /// <summary>
    /// The first vector holds the number of lamps and each lamp takes two more: 1 + 2 * 8 = 17
    /// here, 1 + 2 * 2 = 5 for rooms. AddLamps takes its limit from these lengths.
    /// </summary>
    public Vector4[] Lamps { get; } = new Vector4[1 + 2 * WorldPasses.MostLamps];
    public Vector4[] RoomLamps { get; } = new Vector4[1 + 2 * WorldPasses.MostEffectLamps];
    /// <summary>Top, middle and bottom of the sky; the first W says where it begins.</summary>
    public Vector4[] Heaven { get; } = new Vector4[3];
    public bool HasSky { get; private set; }
    /// <summary>The effects are one mesh.</summary>
    public uint SpriteMesh { get; private set; }
    public int SpriteCorners { get; private set; }

    public ReadOnlySpan<Vector4> Values(in DrawCall call) => _values.AsSpan(call.Values, call.ValueCount);

    /// <param name="viewport">In pixels of the picture that is drawn.</param>
    public void Read(StageView view, in Area viewport, float pictureHeight, WorldPasses passes, CardStore store)
    {
        var (stage, light) = (view.Stage, view.Stage.Light);
        Scene = new SceneValues(view, viewport, pictureHeight, ShadowMap.View(light));
        RoomScene = Scene.ForRooms(light);
        // Effect lamps go first and so keep their places when there are too many: with 3 of them,
        // only 5 of the stage's own lamps still fit among 8.
        int count = AddLamps(Lamps, stage.EffectLamps, 0, stage.Time);
        AddLamps(Lamps, stage.Lamps, count, stage.Time);
        AddLamps(RoomLamps, stage.EffectLamps, 0, stage.Time);
        HasSky = stage.HasSky;
        (Heaven[0], Heaven[1], Heaven[2]) = (new Vector4(light.SkyTop, light.Horizon), new Vector4(light.SkyMiddle, 0),
            new Vector4(light.SkyBottom, 0));
        SpriteCorners = stage.Sprites.Count;
        if (SpriteCorners > 0) SpriteMesh = _sprites.Send(stage.Sprites.Corners);
        Choose(view, store);
        WriteCalls(passes, light);
    }

    private static int AddLamps(Vector4[] values, List<Lamp> lamps, int count, float time)
    {
        for (int i = 0; i < lamps.Count && 2 * count + 1 < values.Length; i++, count++)
        {
            var lamp = lamps[i];
            // The shares 0.6 and 0.4 add up to 1, so the factor stays between 1 - Flicker and 1 +
            // Flicker. The lamp's number shifts the waves, so that neighbours do not flicker
            // together.
            float flicker = 1 + lamp.Flicker * (MathF.Sin(time * 11 + count * 3) * 0.6f + MathF.Sin(time * 23 + count * 7) * 0.4f);
            values[2 * count + 1] = new Vector4(lamp.At, 1 / (lamp.Radius * lamp.Radius));
            values[2 * count + 2] = new Vector4(lamp.Colour * flicker, 0);
        }
        values[0] = new Vector4(count);
        return count;
    }

    private void Choose(StageView view, CardStore store)
    {
        _chosen.Clear();
        _valueCount = 0;
        var sight = new Sight(view.Camera);
        foreach (var figure in view.Stage.Figures)
        {
            // The mesh is looked up last, so that a figure that is wholly faded or on another
            // layer does not ask for one.
            if (figure.Paint.Fade >= 1 || !view.Camera.Layers.Contains(figure.Layer) || store.Find(figure.Figure) is not { } mesh) continue;
            var (middle, radius) = Bounds(figure);
            int values = _valueCount;
            WriteValues(figure);
            // A figure out of sight is kept, since its shadow may still fall into the picture.
            // Only the test of sight uses the larger ball; the bare radius goes on to MayHide.
            _chosen.Add(new Chosen(figure, mesh, values, _valueCount - values, sight.Distance(middle),
                sight.Meets(middle, radius * RoomForPoses), middle - view.Camera.Eye, radius));
        }
        for (int i = 0; i < _chosen.Count; i++)
            if (IsBehindOthers(_chosen[i])) _chosen[i] = _chosen[i] with { IsBehindOthers = true };
    }

    /// <summary>A ball around the figure at rest.</summary>
    private static (Vector3 Middle, float Radius) Bounds(VisibleFigure figure)
    {
        var (low, high) = (figure.Figure.Low, figure.Figure.High);
        ref readonly var root = ref figure.Bones[0];
        // The larger stretch of the root's first two axes. A box from (0, 0, 0) to (2, 4, 4) has a
        // diagonal of 6, so a root that doubles it gives a radius of 3 * 2 = 6.
        float scale = MathF.Sqrt(MathF.Max(new Vector3(root.M11, root.M12, root.M13).LengthSquared(),
            new Vector3(root.M21, root.M22, root.M23).LengthSquared()));
        return (Vector3.Transform((low + high) / 2, root), Vector3.Distance(low, high) / 2 * scale);
    }

    private void WriteValues(VisibleFigure figure)
    {
        // Must agree with the BONES that WorldPasses compiles in: 1 for rooms, 16 for figures.
        // Bones beyond that are left out.
        int bones = figure.Figure.IsRoom ? 1 : Math.Min(figure.Bones.Length, WorldPasses.MostBones),
            count = ValuesBeforeBones + RowsOfBone * bones;
        // Doubling once is enough, as it adds at least 1024 places and a figure takes 4 + 3 * 16 =
        // 52 at most. Earlier figures keep their places. The span must be taken after this, or it
        // would point into the old array.
        if (_valueCount + count > _values.Length) Array.Resize(ref _values, _values.Length * 2);
        var values = _values.AsSpan(_valueCount, count);
        var paint = figure.Paint;
        values[0] = paint.Glow;
        values[1] = new Vector4(paint.Tint, 1 - paint.Fade);
        values[2] = new Vector4(paint.Outline, paint.ThroughFog);
        values[3] = paint.Hidden;
        values = values[ValuesBeforeBones..];
        for (int i = 0; i < bones; i++)
        {
            ref readonly var m = ref figure.Bones[i];
            // Each vector holds a column of the matrix, so its dot product with (x, y, z, 1) gives
            // one coordinate. The fourth column, which is 0, 0, 0, 1 for a bone that only moves,
            // turns and scales, is left out.
            values[i * RowsOfBone] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            values[i * RowsOfBone + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            values[i * RowsOfBone + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
        _valueCount += count;
    }

    private void WriteCalls(WorldPasses passes, Lighting light)
    {
        Shadows.Clear();
        Solids.Clear();
        Fading.Clear();
        foreach (var chosen in _chosen)
        {
            const float StillThrowsShadow = 0.5f;
            bool near = Vector3.Distance(chosen.Figure.Bones[0].Translation, light.ShadowMiddle) < light.ShadowReach * 2;
            if (!chosen.Figure.Figure.IsRoom && near && chosen.Figure.Paint.Fade < StillThrowsShadow)
                Add(Shadows, passes.Shadows, chosen, Purpose.Shadow);
        }
        // Figures first: what they hide of the room need not be painted.
        foreach (var chosen in _chosen)
            if (IsSolidFigure(chosen) && !chosen.IsBehindOthers) Add(Solids, passes.Figures.Picture, chosen, Purpose.Picture);
        // Comes after the other figures, since the shapes ignore depth and must lie over what
        // hides them. Rooms follow and are tested for depth, so a wall in front of them all still
        // covers the shape.
        AddHidden(passes);
        AddSolids(passes.Rooms, Purpose.Picture);
        AddSolids(passes.Backdrops, Purpose.Picture);
        AddSolids(passes.Figures, Purpose.Outline);
        AddSolids(passes.Rooms, Purpose.Outline);
        AddSolids(passes.Backdrops, Purpose.Outline);
        AddFading(passes);

        void AddSolids(MeshPasses kind, Purpose purpose)
        {
            foreach (var chosen in _chosen)
                if (chosen.IsSeen && chosen.Figure.Paint.Fade <= 0 && PassesOf(passes, chosen.Figure) == kind)
                    Add(Solids, purpose == Purpose.Outline ? kind.Lines : kind.Picture, chosen, purpose);
        }
    }

    /// <summary>
    /// From front to back, each is painted over all others as a shape, and then as itself: that leaves of the shape what is hidden.
    /// </summary>
    private void AddHidden(WorldPasses passes)
    {
        _hidden.Clear();
        foreach (var chosen in _chosen)
            if (IsSolidFigure(chosen) && chosen.IsBehindOthers) _hidden.Add(chosen);
        _hidden.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        foreach (var chosen in _hidden)
        {
            // These three must stay together: the veil leaves its mark in alpha alone, and the
            // shape is blended by that alpha and sets it to zero, so each pixel is painted once.
            // The figure itself is tested for depth and covers the shape where nothing hides it.
            Add(Solids, passes.HiddenVeil, chosen, Purpose.Shadow);
            Add(Solids, passes.HiddenShape, chosen, Purpose.Outline);
            Add(Solids, passes.Figures.Picture, chosen, Purpose.Picture);
        }
    }

    private static bool IsSolidFigure(in Chosen chosen) => chosen.IsSeen && chosen.Figure.Paint.Fade <= 0 && !chosen.Figure.Figure.IsRoom;

    /// <summary>Whether its hidden part is to be seen, and there may be one.</summary>
    private bool IsBehindOthers(in Chosen chosen)
    {
        if (chosen.Figure.Paint.Hidden.W <= 0) return false;
        foreach (var other in _chosen)
            if (!other.Figure.Figure.IsRoom && other.Figure != chosen.Figure && other.MayHide(chosen)) return true;
        return false;
    }

    /// <summary>From back to front. The depth of each comes first, so that nobody sees into a figure.</summary>
    private void AddFading(WorldPasses passes)
    {
        // Changes the order of _chosen itself, so this must stay the last step of WriteCalls.
        _chosen.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        foreach (var chosen in _chosen)
        {
            if (!chosen.IsSeen || chosen.Figure.Paint.Fade <= 0) continue;
            var kind = PassesOf(passes, chosen.Figure);
            Add(Fading, kind.FadingDepth, chosen, Purpose.Picture);
            Add(Fading, kind.FadingPicture, chosen, Purpose.Picture);
            Add(Fading, kind.FadingLines, chosen, Purpose.Outline);
        }
    }

    private static MeshPasses PassesOf(WorldPasses passes, VisibleFigure figure) =>
        !figure.Figure.IsRoom ? passes.Figures : figure.CatchesShadows ? passes.Rooms : passes.Backdrops;

    private static void Add(List<DrawCall> calls, Pass pass, in Chosen chosen, Purpose purpose)
    {
        // One call for each mesh that has corners for this purpose. All share the figure's values,
        // which the painter sends again only when their place or the pass changes.
        foreach (var mesh in chosen.Mesh.Meshes)
        {
            var corners = purpose switch
            {
                Purpose.Picture => mesh.Piece.Picture,
                Purpose.Outline => mesh.Piece.Outline,
                _ => mesh.Piece.Shadow
            };
            if (corners.Count > 0) calls.Add(new DrawCall(pass, mesh.Id, corners, chosen.Values, chosen.ValueCount));
        }
    }

    private enum Purpose { Picture, Outline, Shadow }

    /// <param name="Values">Place of the figure's values in the list of all.</param>
    /// <param name="Way">From the eye to the middle of the ball around it.</param>
    private readonly record struct Chosen(VisibleFigure Figure, CardFigure Mesh, int Values, int ValueCount, float Distance, bool IsSeen,
        Vector3 Way, float Radius)
    {
        /// <summary>The share of the ball around it that a figure fills.</summary>
        private const float Girth = 0.75f;

        /// <summary>Its hidden part is to be seen, and there may be one.</summary>
        public bool IsBehindOthers { get; init; }

        /// <summary>Compares the balls as they lie in the picture.</summary>
        public bool MayHide(in Chosen other)
        {
            // Pushes this ball along its line of sight as far out as the other. At 5 against 10
            // the factor is 2, so a radius of 1 counts as 2, and with another of 1 the middles
            // must lie within 0.75 * (2 + 1) = 2.25.
            float farther = other.Way.Length() / Way.Length();
            return Distance < other.Distance + other.Radius
                && Vector3.Distance(Way * farther, other.Way) < Girth * (Radius * farther + other.Radius);
        }
    }
}
