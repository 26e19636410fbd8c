using Engine.Injection;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Effects;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// A foe's shield: a shell of glass all round it. It flashes with each blow, and cracks as it wears down. One that no card breaks is a thin
/// hoop of steel, which hides nobody: players look through it at the end of a boss's fight. It loses a piece for each right answer.
/// </summary>
public sealed class Shell : EffectPart
{
    /// <summary>Seconds for which a blow is seen on it, and by how much it then swells.</summary>
    private const float Echo = 0.3f, Swells = 0.07f;

    /// <summary>Seconds in which a crack runs to its end, and in which a piece flies off.</summary>
    private const float Cracking = 0.15f, Falls = 0.6f;

    /// <summary>How many lines its whole circle is made of, and the share of a piece of steel that is a gap.</summary>
    private const int Lines = 48;
    private const float Gap = 0.05f;

    private static readonly Vector3 Ink = new(0.02f, 0.025f, 0.08f);

    /// <summary>Each runs over the shell from its edge, on a disc of radius 1. The first ones come first.</summary>
    private static readonly Vector2[][] Cracks =
    [
        [new(0.74f, 0.67f), new(0.5f, 0.56f), new(0.46f, 0.3f), new(0.2f, 0.24f)],
        [new(-0.95f, -0.3f), new(-0.66f, -0.36f), new(-0.52f, -0.16f), new(-0.24f, -0.26f)],
        [new(0.5f, 0.56f), new(0.24f, 0.66f), new(0.1f, 0.5f)],
        [new(0.42f, -0.9f), new(0.32f, -0.62f), new(0.5f, -0.42f), new(0.28f, -0.18f)],
        [new(-0.52f, -0.16f), new(-0.6f, 0.14f), new(-0.36f, 0.34f)],
        [new(-0.44f, 0.9f), new(-0.3f, 0.66f), new(-0.42f, 0.5f), new(-0.16f, 0.3f)],
        [new(0.5f, -0.42f), new(0.76f, -0.3f), new(0.72f, -0.06f)],
    ];

    public float Radius = 1;

    /// <summary>How thick its edge is.</summary>
    public float Edge = 0.05f;

    /// <summary>How much one of glass veils whoever is inside.</summary>
    public float Skin = 0.2f;

    /// <summary>Of how many pieces it is, if it is of steel.</summary>
    public int Pieces;

    [Inject] private readonly CameraService _cameraService = null!;

    private readonly float?[] _cracked = new float?[Cracks.Length];

    /// <summary>When each piece came off.</summary>
    private float?[] _lost = [];
    private BaseStats _stats = null!;
    private float _full, _struck = float.NegativeInfinity;
    private Vector3 _struckFrom;

    public override float WholeTime => 0;

    /// <summary>What is left of it, as a share.</summary>
    public float Left => Pieces > 0 ? _stats.Shelter : _full > 0 ? _stats.Shield / _full : 1;

    protected override void OnCreated() => _stats = Object.GetAbove<BaseStats>()!;

    protected override void OnStarted() => Keep(_stats.OnHealthChanged.Where(static blow => blow.Source.Delta < 0).Subscribe(blow =>
        (_struck, _struckFrom) = (Age,
            (blow.Source.Entity is { IsDestroyed: false } foe ? foe.Transform.Position : Transform.Position) - Transform.Position)));

    /// <summary>Each shield is whole at first.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _full = _stats.Shield;
        Array.Clear(_cracked);
        _lost = new float?[Pieces];
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _full = MathF.Max(_full, _stats.Shield);
        for (int i = (int)MathF.Round(Pieces * Left); i < Pieces; i++) _lost[i] ??= Age;
        if (Pieces > 0) return;
        int cracks = (int)MathF.Ceiling(Cracks.Length * (1 - Left));
        for (int i = 0; i < cracks; i++) _cracked[i] ??= Age;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        if (_cameraService.MainCamera is not { View: var view }) return;
        float echo = MathF.Max(0, 1 - (Age - _struck) / Echo);
        var look = new Look(Transform.Position, view.Eye, view.Right, view.Up, -view.Forward,
            Radius * Scale * (1 + Swells * echo * MathF.Sin(echo * 9)));
        var colour = Vector3.Lerp(Colour.Linear, Vector3.One, echo * 0.7f);
        if (Pieces == 0) PaintGlass(sprites, look, colour, echo);
        for (int i = 0; i < Pieces; i++)
        {
            float gone = _lost[i] is { } since ? (Age - since) / Falls : 0;
            if (gone >= 1) continue;
            PaintArc(sprites, look with { Radius = look.Radius * (1 + gone) }, (i + Gap / 2) * MathF.Tau / Pieces,
                (i + 1 - Gap / 2) * MathF.Tau / Pieces, colour, Shine * (1 - gone));
        }
        if (echo > 0) PaintBlow(sprites, look, echo);
    }

    private void PaintGlass(Sprites sprites, in Look look, Vector3 colour, float echo)
    {
        PaintSkin(sprites, look, colour, (Skin + 0.12f * echo) * Shine);
        PaintArc(sprites, look, 0, MathF.Tau, colour, Shine);
        PaintGleam(sprites, look);
        for (int i = 0; i < Cracks.Length; i++)
            if (_cracked[i] is { } since) PaintCrack(sprites, look, Cracks[i], MathF.Min(1, (Age - since) / Cracking));
    }

    /// <summary>In front of the body, and just as large as the edge for the eye.</summary>
    private void PaintSkin(Sprites sprites, in Look look, Vector3 colour, float strength)
    {
        var toEye = look.Eye - look.Middle;
        float nearer = look.Radius / toEye.Length();
        sprites.Sprite(look.Middle + toEye * nearer, look.Radius * (1 - nearer), SpriteMask.Disc, colour, strength, Cover);
    }

    /// <summary>From the top to the left.</summary>
    private void PaintArc(Sprites sprites, in Look look, float from, float to, Vector3 colour, float strength)
    {
        int count = (int)(Lines * (to - from) / MathF.Tau);
        Span<RibbonPoint> points = stackalloc RibbonPoint[count + 1];
        for (int i = 0; i <= count; i++)
        {
            float angle = float.Lerp(from, to, i / (float)count);
            points[i] = new RibbonPoint(look.OnEdge(new Vector2(-MathF.Sin(angle), MathF.Cos(angle))), Edge * Scale);
        }
        sprites.Ribbon(points, SpriteMask.Full, Ink, cover: 1, width: 1.7f, strength: strength);
        sprites.Ribbon(points, SpriteMask.Full, colour, cover: 1, strength: strength);
    }

    /// <summary>Where a blow bounces off, at the side of whoever strikes.</summary>
    private void PaintBlow(Sprites sprites, in Look look, float echo)
    {
        var side = new Vector2(Vector3.Dot(_struckFrom, look.Right), Vector3.Dot(_struckFrom, look.Up));
        if (side == Vector2.Zero) side = Vector2.UnitY;
        float size = look.Radius * (Pieces > 0 ? 0.2f : 0.5f - 0.2f * echo);
        sprites.Sprite(look.OnEdge(Vector2.Normalize(side)), size, SpriteMask.Burst, Vector3.One,
            echo * Shine, Cover, turn: _struck, push: 0.3f);
    }

    /// <summary>Light on its upper left: glass is hardly seen without.</summary>
    private void PaintGleam(Sprites sprites, in Look look)
    {
        Span<RibbonPoint> points = stackalloc RibbonPoint[7];
        for (int i = 0; i < points.Length; i++)
        {
            float angle = -1.25f + i * 0.12f;
            points[i] = new RibbonPoint(look.OnFront(new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * 0.8f),
                0.06f * Scale * MathF.Sin((i + 0.6f) / 7.2f * MathF.PI));
        }
        sprites.Ribbon(points, SpriteMask.Full, Vector3.One, cover: 1, strength: 0.85f * Shine);
    }

    private void PaintCrack(Sprites sprites, in Look look, Vector2[] crack, float grown)
    {
        Span<RibbonPoint> points = stackalloc RibbonPoint[crack.Length];
        for (int i = 0; i < crack.Length; i++)
            points[i] = new RibbonPoint(look.OnFront(Vector2.Lerp(crack[0], crack[i], grown)),
                0.03f * Scale * (1 - 0.6f * i / crack.Length));
        sprites.Ribbon(points, SpriteMask.Full, Ink, cover: 1, width: 2, strength: 0.7f * Shine);
        sprites.Ribbon(points, SpriteMask.Full, Vector3.One, cover: 1, strength: Shine);
    }

    /// <summary>It as the player sees it: a disc that faces the eye, and bulges towards it.</summary>
    private readonly record struct Look(Vector3 Middle, Vector3 Eye, Vector3 Right, Vector3 Up, Vector3 ToEye, float Radius)
    {
        public Vector3 OnEdge(Vector2 at) => Middle + (Right * at.X + Up * at.Y) * Radius;

        public Vector3 OnFront(Vector2 at) => OnEdge(at) + ToEye * Radius * MathF.Sqrt(MathF.Max(0, 1 - at.LengthSquared()));
    }
}
