using Engine.Injection;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Effects;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// A shield: a thin hoop all round somebody, which hides nobody. It flashes with each blow, and loses its pieces as it wears down. One of steel,
/// which no card breaks, loses a piece for each right answer.
/// </summary>
public sealed class Shell : EffectPart
{
    /// <summary>Seconds for which a blow is seen on it, and by how much it then swells.</summary>
    private const float Echo = 0.3f, Swells = 0.07f;

    /// <summary>Seconds in which a piece flies off.</summary>
    private const float Falls = 0.6f;

    /// <summary>How many lines its whole circle is made of, and the share of a piece that is a gap.</summary>
    private const int Lines = 48;
    private const float Gap = 0.05f;

    private static readonly Vector3 Ink = new(0.02f, 0.025f, 0.08f);

    public float Radius = 1;

    /// <summary>How thick its edge is.</summary>
    public float Edge = 0.03f;

    public int Pieces = 12;

    /// <summary>
    /// It is seen only while a blow bounces off. Whoever has one asks for nothing, and a hoop that stays and wears down looks like a question.
    /// </summary>
    public bool IsQuiet;

    /// <summary>It is the shelter of a boss in a storm, not a shield of so many points.</summary>
    public bool IsSteel;

    [Inject] private readonly CameraService _cameraService = null!;

    /// <summary>When each piece came off.</summary>
    private float?[] _lost = [];
    private BaseStats _stats = null!;
    private float _full, _struck = float.NegativeInfinity;
    private Vector3 _struckFrom;

    public override float WholeTime => 0;

    /// <summary>What is left of it, as a share.</summary>
    public float Left => IsSteel ? _stats.Shelter : _full > 0 ? _stats.Shield / _full : 1;

    protected override void OnCreated() => _stats = Object.GetAbove<BaseStats>()!;

    protected override void OnStarted() => Keep(_stats.OnHealthChanged.Where(static blow => blow.Source.Delta < 0).Subscribe(blow =>
        (_struck, _struckFrom) = (Age,
            (blow.Source.Entity is { IsDestroyed: false } foe ? foe.Transform.Position : Transform.Position) - Transform.Position)));

    /// <summary>Each shield is whole at first.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _full = _stats.Shield;
        _lost = new float?[Pieces];
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _full = MathF.Max(_full, _stats.Shield);
        for (int i = (int)MathF.Ceiling(Pieces * Left - 0.01f); i < Pieces; i++) _lost[i] ??= Age;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        if (_cameraService.MainCamera is not { View: var view }) return;
        float echo = MathF.Max(0, 1 - (Age - _struck) / Echo), shine = IsQuiet ? Shine * echo : Shine;
        var look = new Look(Transform.Position, view.Right, view.Up, Radius * Scale * (1 + Swells * echo * MathF.Sin(echo * 9)));
        var colour = Vector3.Lerp(Colour.Linear, Vector3.One, echo * 0.7f);
        for (int i = 0; i < Pieces; i++)
        {
            float gone = _lost[i] is { } since ? (Age - since) / Falls : 0;
            if (gone >= 1) continue;
            PaintArc(sprites, look with { Radius = look.Radius * (1 + gone) }, (i + Gap / 2) * MathF.Tau / Pieces,
                (i + 1 - Gap / 2) * MathF.Tau / Pieces, colour, shine * (1 - gone));
        }
        if (echo > 0) PaintBlow(sprites, look, echo);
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
        float size = look.Radius * 0.2f;
        sprites.Sprite(look.OnEdge(Vector2.Normalize(side)), size, SpriteMask.Burst, Vector3.One,
            echo * Shine, Cover, turn: _struck, push: 0.3f);
    }

    /// <summary>It as the player sees it: a circle that faces the eye.</summary>
    private readonly record struct Look(Vector3 Middle, Vector3 Right, Vector3 Up, float Radius)
    {
        public Vector3 OnEdge(Vector2 at) => Middle + (Right * at.X + Up * at.Y) * Radius;
    }
}
