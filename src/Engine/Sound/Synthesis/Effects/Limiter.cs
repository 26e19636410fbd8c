namespace Engine.Sound.Synthesis.Effects;

/// <summary>Turns down smoothly, two milliseconds ahead of each peak. The sound comes out <see cref="Delay"/> samples late.</summary>
public sealed class Limiter
{
    private const int Reach = 96, Size = 512; // Size: a power of two above all that is looked back at

    public const int Delay = 2 * Reach;

    private readonly float _ceiling, _share;
    private readonly float[] _left = new float[Size], _right = new float[Size], _needs = new float[Size], _lowest = new float[Size];
    /// <summary>Moments whose need is lower than all needs since, the lowest first.</summary>
    private readonly long[] _low = new long[Size];
    private long _now, _head, _tail;
    private double _sum = 2 * Reach + 1;

    /// <param name="share">How many of the decibels above the ceiling are taken away; at 1 nothing ever gets past.</param>
    public Limiter(float ceiling, float share = 1)
    {
        (_ceiling, _share) = (ceiling, share);
        _lowest.AsSpan().Fill(1);
    }

    /// <summary>Takes in one pair of samples and gives the one that came <see cref="Delay"/> before.</summary>
    public void Run(ref float left, ref float right)
    {
        int at = (int)(_now & (Size - 1));
        float peak = Math.Max(Math.Abs(left), Math.Abs(right)), need = peak > _ceiling ? MathF.Pow(_ceiling / peak, _share) : 1;
        _left[at] = left;
        _right[at] = right;
        _needs[at] = need;

        // The lowest need within reach on both sides, then its mean over the same reach.
        while (_tail > _head && _needs[_low[(_tail - 1) & (Size - 1)] & (Size - 1)] >= need) _tail--;
        _low[_tail++ & (Size - 1)] = _now;
        if (_low[_head & (Size - 1)] < _now - 2 * Reach) _head++;
        float lowest = _needs[_low[_head & (Size - 1)] & (Size - 1)];
        _sum += lowest - _lowest[(_now - 2 * Reach - 1) & (Size - 1)];
        _lowest[at] = lowest;

        float gain = (float)(_sum / (2 * Reach + 1));
        int then = (int)((_now - Delay) & (Size - 1));
        left = _left[then] * gain;
        right = _right[then] * gain;
        _now++;
    }
}
