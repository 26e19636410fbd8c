using Engine.Loop;
using Engine.Rendering;
using Engine.Values;

namespace Talvik.Presentation.Effects;

/// <summary>A piece of an effect, made of sprites. Its time goes at the pace of the effect.</summary>
public abstract class EffectPart : SpritePainter
{
    /// <summary>Seconds in which a part fades after <see cref="DieAway"/>.</summary>
    public const float EndTime = 0.3f;

    public Colour Colour = Colour.White;

    /// <summary>Factor on its colour; above 1 it shines.</summary>
    public float Strength = 1;

    /// <summary>0 adds light, 1 paints over what is behind.</summary>
    public float Cover = 0.3f;

    /// <summary>Goes on while the game is paused.</summary>
    public bool InRealTime;

    private float? _ended;

    /// <summary>0 makes it stand still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds until nothing of it can be seen any more; 0 for what has no end of its own.</summary>
    public abstract float WholeTime { get; }

    /// <summary>Seconds since it appeared.</summary>
    private protected float Age { get; private set; }

    /// <summary>What is left of its strength.</summary>
    private protected float Shine => _ended == null ? Strength : Strength * MathF.Max(0, 1 - (Age - _ended.Value) / EndTime);

    /// <summary>Lets it die away, for what has no end of its own.</summary>
    public void DieAway() => _ended ??= Age;

    /// <summary>Seconds of its own time in this frame.</summary>
    private protected float Step => (InRealTime ? GameTime.RealDelta : GameTime.Delta) * Speed;

    protected override void OnFrame() => Age += Step;

    /// <summary>Everything grows with the object.</summary>
    private protected float Scale => Transform.WorldScale;
}
