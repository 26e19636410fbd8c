namespace Engine.Sound.Recipes;

/// <summary>
/// How a sound comes and goes: [attack, hold, decay] runs by itself; [attack, decay, sustain, release] follows the held note.
/// </summary>
[Row]
public sealed class Envelope(float attack, float holdOrDecay, float decayOrSustain, float release = float.NaN)
{
    private readonly float _rise = Math.Max(attack, 0.0005f);

    public bool FollowsNote => !float.IsNaN(release);

    /// <param name="held">Seconds that the note is held.</param>
    public double Length(double held) => FollowsNote ? Math.Max(held, 0.01) + release : attack + holdOrDecay + decayOrSustain;

    /// <summary>The same beginning, and this share of all that follows.</summary>
    public Envelope Shortened(float share) =>
        new(attack, holdOrDecay * share, FollowsNote ? decayOrSustain : decayOrSustain * share, release * share);

    /// <summary>The strength at a moment, 0 to 1.</summary>
    public float At(double time, double held)
    {
        float rise = time >= _rise ? 1 : (float)(time / _rise);
        rise = rise * rise * (3 - 2 * rise);
        if (!FollowsNote)
        {
            double past = time - _rise - holdOrDecay;
            return past <= 0 ? rise : Fall(past / decayOrSustain);
        }
        double falling = Math.Min(time, held) - _rise;
        float body = falling <= 0 ? 1 : decayOrSustain + (1 - decayOrSustain) * Fall(falling / Math.Max(holdOrDecay, 0.001f));
        return time <= held ? rise * body : rise * body * Fall((time - held) / Math.Max(release, 0.005f));
    }

    /// <summary>From 1 to 0 within a share of 0 to 1, steep at first as struck things are.</summary>
    private static float Fall(double share)
    {
        if (share >= 1) return 0;
        float rest = (float)(1 - share);
        return rest * rest * (0.35f * rest + 0.65f * rest * rest);
    }
}
