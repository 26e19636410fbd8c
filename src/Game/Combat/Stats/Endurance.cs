using Engine.Loop;
using Talvik.Fight;

namespace Talvik.Stats;

/// <summary>
/// How much of a hero's full health foes can take within some seconds, however many and strong they are: whoever falls was seen to fall, and the
/// player had time to help.
/// </summary>
internal sealed class Endurance
{
    /// <summary>A hero is falling who has less left than so many times what plain blows have lately taken.</summary>
    private const float Alarm = 2;

    /// <summary>Seconds after the latest blow.</summary>
    private const float AlarmLasts = 2;

    /// <summary>A bunch of foes pecks at one hero for about a quarter of a minute.</summary>
    private readonly Strain _plainBlows = new(most: 0.3f, recovery: 0.05f);

    /// <summary>A great blow leaves a healthy hero standing, whatever comes with it.</summary>
    private readonly Strain _all = new(most: 0.85f, recovery: 0.3f);

    private double _fallsUntil = double.NegativeInfinity;

    /// <summary>Foes take health so fast that the hero will soon fall. It stays true for long enough to be seen.</summary>
    public bool IsFalling => GameTime.Seconds < _fallsUntil;

    /// <returns>The share of the full health that this change takes at most.</returns>
    public float Limit(HealthChangedSource change) => MathF.Min(_all.Room, IsPlain(change) ? _plainBlows.Room : 1);

    /// <param name="left">The share of the full health that the hero had before.</param>
    public void Take(HealthChangedSource change, float share, float left)
    {
        _all.Add(share);
        if (IsPlain(change)) _plainBlows.Add(share);
        if (left - share < Alarm * _plainBlows.Taken) _fallsUntil = GameTime.Seconds + AlarmLasts;
    }

    private static bool IsPlain(HealthChangedSource change) => change.AbilityType == Abilities.AbilityType.BasicAttack;

    /// <param name="most">The share that can be taken at once.</param>
    /// <param name="recovery">The share that can be taken again after each second.</param>
    private sealed class Strain(float most, float recovery)
    {
        /// <summary>Even then a blow is felt.</summary>
        private const float Least = 0.01f;

        private float _taken;
        private double _since;

        public float Room => MathF.Max(Least, most - Taken);
        public float Taken => MathF.Max(0, _taken - recovery * (float)(GameTime.Seconds - _since));

        public void Add(float share) => (_taken, _since) = (Taken + share, GameTime.Seconds);
    }
}
