using Engine.Loop;
using Talvik.Fight;

namespace Talvik.Stats;

/// <summary>
/// How much of a hero's full health foes can take within some seconds, however many and strong they are: whoever falls was seen to fall, and the
/// player had time to help.
/// </summary>
internal sealed class Endurance
{
    /// <summary>
    /// Nobody can answer a blow that comes without a sign, so such blows press for as long as foes stand, but never take much at once.
    /// </summary>
    private readonly Strain _unannounced = new(most: 0.14f, recovery: 0.07f);

    /// <summary>A great blow leaves a healthy hero standing, whatever comes with it.</summary>
    private readonly Strain _all = new(most: 0.85f, recovery: 0.3f);

    /// <summary>A fight begins. All foes strike first in the same moment, when no card is charged yet: those blows are the lightest.</summary>
    public void Brace() => _unannounced.Fill();

    /// <param name="share">Of the full health, that the change would take.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(HealthChangedSource change, float share)
    {
        if (change.IsUnannounced) share = _unannounced.Add(Soften(share, _unannounced.Room));
        return _all.Add(MathF.Min(share, _all.Room));
    }

    /// <summary>Light blows count in full. The more one would take of the room that is left, the less of it counts.</summary>
    private static float Soften(float share, float room) => room > 0 ? room * MathF.Tanh(share / room) : 0;

    /// <param name="most">The share of health that can be taken at once.</param>
    /// <param name="recovery">The share that can be taken again after each second.</param>
    private sealed class Strain(float most, float recovery)
    {
        private float _taken;
        private double _since;

        /// <summary>The share that can be taken now.</summary>
        public float Room => most - MathF.Max(0, _taken - recovery * (float)(GameTime.Seconds - _since));

        public float Add(float share)
        {
            (_taken, _since) = (most - Room + share, GameTime.Seconds);
            return share;
        }

        public void Fill() => (_taken, _since) = (most, GameTime.Seconds);
    }
}
