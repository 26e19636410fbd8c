namespace Engine.Cameras;

/// <summary>A picture that stays as it was taken until somebody leaves it, or much less room would do.</summary>
internal sealed class SteadyPicture(Framing framing)
{
    /// <summary>By which share of itself the view may be too narrow, and too wide.</summary>
    private const float Tight = 0.05f, Loose = 0.22f;

    /// <summary>How far off its middle those may be whom it shows, as a share of half its height.</summary>
    private const float Aslant = 0.1f;

    /// <summary>Seconds after which it is taken anew if it is only just too wide or aslant.</summary>
    private const float Patience = 5;

    private (float View, Vector2 Place)? _taken;
    private float _faultyFor;

    public void Forget() => _taken = null;

    /// <param name="view">The narrowest that would do now.</param>
    /// <param name="distance">Metres from the eye to what it looks at.</param>
    /// <param name="passed">Seconds since the last call.</param>
    /// <returns>The view and the eye's place that are to be kept.</returns>
    public (float View, Vector2 Place) Keep(float view, float distance, float passed)
    {
        if (_taken is { } taken && framing.ViewFrom(taken.Place) <= (1 + Tight) * taken.View)
        {
            float off = Vector2.Distance(framing.Middle(taken.View), taken.Place) / (Aslant * taken.View * distance);
            float fault = MathF.Max(off, (1 - view / taken.View) / Loose); // the greater it is, the sooner it counts
            _faultyFor = fault < 1 ? 0 : _faultyFor + fault * fault * passed;
            if (_faultyFor < Patience) return taken;
        }
        _faultyFor = 0;
        _taken = (view, framing.Middle(view));
        return _taken.Value;
    }
}
