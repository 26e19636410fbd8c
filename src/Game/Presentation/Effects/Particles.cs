using Engine.Loop;
using Engine.Rendering;
using Engine.Values;

namespace Talvik.Presentation.Effects;

/// <summary>
/// Small things that fly out of a place: sparks, drops, notes, feathers. They keep to the world when their source moves on.
/// Half of them fly behind whoever stands there, so that a whole cloud veils nobody.
/// </summary>
public sealed class Particles : EffectPart
{
    /// <summary>Metres from the middle of a body, towards the eye or away from it, at which they are not inside it.</summary>
    private const float Aside = 0.4f;

    public SpriteMask[] Masks = [SpriteMask.Spark];

    /// <summary>Every second particle has this colour.</summary>
    public Colour? SecondColour;

    /// <summary>Number of particles emitted at once at the start.</summary>
    public int Burst;

    /// <summary>Particles emitted each second; at 0 the living ones run out.</summary>
    public float Rate;

    /// <summary>Seconds before the first particles.</summary>
    public float Delay;

    /// <summary>Seconds for which particles are emitted; 0 means for ever.</summary>
    public float Seconds;

    /// <summary>Seconds that each particle lives.</summary>
    public float Life = 0.5f;

    /// <summary>Radius of the sphere in which particles appear.</summary>
    public float Radius = 0.1f;

    /// <summary>The particles' speed away from the middle, in metres a second.</summary>
    public float Push = 2;

    /// <summary>None fly down: the floor would cut them off.</summary>
    public bool StayUp;

    /// <summary>Velocity that all particles share, in metres a second in the object's space.</summary>
    public Vector3 Drift;

    /// <summary>Downward acceleration in metres per second squared.</summary>
    public float Weight;

    /// <summary>Radius of the smallest and of the largest particle.</summary>
    public Vector2 Size = new(0.05f, 0.14f);

    private Particle[] _all = [];
    private int _next;
    private float _due;
    private bool _hasBurst;

    /// <summary>While it is not, those that are there live to their end.</summary>
    public bool IsEmitting { get; set; } = true;

    public override float WholeTime => Seconds > 0 || Rate == 0 ? Delay + Seconds + Life : 0;

    protected override void OnCreated() => _all = new Particle[Burst + (int)(Rate * Life) + 1];

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Age < Delay || !IsEmitting) return;
        if (!_hasBurst)
        {
            _hasBurst = true;
            for (int i = 0; i < Burst; i++) Emit();
        }
        if (Seconds > 0 && Age > Delay + Seconds) return;
        for (_due += Rate * Step; _due >= 1; _due--) Emit();
    }

    protected override void Paint(Sprites sprites, float time)
    {
        var (first, second) = (Colour.Linear, (SecondColour ?? Colour).Linear);
        for (int i = 0; i < _all.Length; i++)
        {
            ref readonly var particle = ref _all[i];
            float age = Age - particle.Born, share = age / Life;
            if (particle.Size == 0 || share >= 1) continue;
            var at = particle.From + particle.Way * age - new Vector3(0, Weight / 2 * age * age, 0);
            float left = 1 - share * share;
            sprites.Sprite(at, particle.Size * left, Masks[i % Masks.Length], i % 2 == 0 ? first : second, Shine * left, Cover,
                particle.Turn, push: i % 4 < 2 ? Aside : -Aside);
        }
    }

    private void Emit()
    {
        var direction = Vector3.Normalize(new Vector3(GameRandom.Between(-1, 1), GameRandom.Between(StayUp ? 0 : -1, 1), GameRandom.Between(-1, 1))
            + new Vector3(0, 0.01f, 0));
        float scale = Scale;
        _all[_next] = new Particle(
            Transform.Position + direction * Radius * scale * GameRandom.Between(0, 1),
            (direction * Push * GameRandom.Between(0.4f, 1) + Transform.DirectionToWorld(Drift)) * scale,
            Age,
            GameRandom.Between(Size.X, Size.Y) * scale,
            GameRandom.Between(0, MathF.Tau));
        _next = (_next + 1) % _all.Length;
    }

    private readonly record struct Particle(Vector3 From, Vector3 Way, float Born, float Size, float Turn);
}
