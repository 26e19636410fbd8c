using Engine.Loop;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Stats;

/// <summary>
/// How much of a hero's full health foes can take within some seconds, however many and strong they are: whoever falls was seen to fall, and the
/// player had time to help.
/// </summary>
internal sealed class Endurance
{
    /// <summary>A hero is falling who has less left than so many times what plain blows have lately taken.</summary>
    private const float Alarm = 1.6f;

    /// <summary>Seconds after the latest blow.</summary>
    private const float AlarmLasts = 2;

    /// <summary>When many foes peck at one hero, each of their blows does less.</summary>
    private readonly Strain _plainBlows = new(most: 0.4f, recovery: 0.05f);

    /// <summary>A great blow leaves a healthy hero standing, whatever comes with it.</summary>
    private readonly Strain _all = new(most: 0.85f, recovery: 0.3f);

    private double _fallsUntil = double.NegativeInfinity;

    /// <summary>Foes take health so fast that the hero will soon fall. It stays true for long enough to be seen.</summary>
    public bool IsFalling => GameTime.Seconds < _fallsUntil;

    /// <param name="share">Of the full health, that the change would take.</param>
    /// <param name="left">The share that the hero has.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(HealthChangedSource change, float share, float left)
    {
        bool isPlain = change.AbilityType == AbilityType.BasicAttack;
        if (isPlain) share = _plainBlows.Add(share * MathF.Min(1, 2 * _plainBlows.Room));
        share = _all.Add(MathF.Min(share, _all.Room * _all.Most));
        if (left - share < Alarm * _plainBlows.Taken) _fallsUntil = GameTime.Seconds + AlarmLasts;
        return share;
    }

    /// <param name="most">The share of health that can be taken at once.</param>
    /// <param name="recovery">The share that can be taken again after each second.</param>
    private sealed class Strain(float most, float recovery)
    {
        private float _taken;
        private double _since;

        public float Most => most;
        public float Taken => MathF.Max(0, _taken - recovery * (float)(GameTime.Seconds - _since));

        /// <summary>How much of the most is left, from 0 to 1.</summary>
        public float Room => MathF.Max(0, 1 - Taken / most);

        public float Add(float share)
        {
            (_taken, _since) = (Taken + share, GameTime.Seconds);
            return share;
        }
    }
}
