using Engine.Loop;
using Talvik.Fight;

namespace Talvik.Stats;

/// <summary>
/// How much of a hero's full health foes can take within some seconds, however many and strong they are: whoever falls was seen to fall,
/// and the player had time to help.
/// </summary>
internal sealed class Endurance
{
    /// <summary>
    /// What blows without a sign take at once, however many and strong foes are. They show whom foes are at, and wear a squad down until somebody
    /// heals it. What players lose by is announced.
    /// </summary>
    private const float MostUnannounced = 0.05f;

    /// <summary>The seconds of wearing down that they take at once, if that is more.</summary>
    private const float AtOnce = 1;

    /// <summary>What they take of that from whoever can do nothing for themselves.</summary>
    private const float OfHelpless = 0.5f;

    /// <summary>Seconds after a great blow in which they take only a part of it: there is time to heal.</summary>
    private const float Mercy = 2, OfStruck = 0.5f;

    /// <summary>
    /// A great blow leaves a healthy hero standing, whatever comes with it. One that follows soon takes less: whoever missed two can still
    /// mend it.
    /// </summary>
    private const float Most = 0.85f;

    /// <summary>What was taken without a sign, what great blows find taken already, and what no blow at all goes beyond.</summary>
    private readonly Strain _unannounced = new(recovery: 0), _sudden = new(recovery: 0.1f), _all = new(recovery: 0.3f);

    /// <summary>What the latest of them has taken by great blows: all parts of one are one, or it would take twice what players were shown.</summary>
    private readonly Strain _byLatest = new(recovery: 0.07f);
    private BaseStats? _latest;
    private double _struckAt = double.NegativeInfinity;

    /// <param name="share">Of the full health, that the change would take.</param>
    /// <param name="mostByGreat">What this maker's great blows take at once, with all that come together. 1 sets no limit.</param>
    /// <param name="might">By how much more than that of other blows counts what players were told of.</param>
    /// <param name="addsUp">It takes no less because another has just hit.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(HealthChangedSource change, float share, float mostByGreat, float might, bool addsUp)
    {
        if (change.StatusEffect == null) _struckAt = GameTime.Seconds;
        float great = LimitGreat(change.StatusEffect == null ? might * share : share, mostByGreat, seconds: 0, addsUp);
        return TakeAny(LimitPart(change.Maker, great, mostByGreat));
    }

    /// <param name="share">Of the full health, that a blow without a sign would take.</param>
    /// <param name="mostInSecond">What such blows take together in each second, beside what they take at once.</param>
    /// <param name="isHelpless">Whom it hits is dizzy, frozen or caught.</param>
    /// <returns>The share that it takes.</returns>
    public float TakeUnannounced(float share, float mostInSecond, bool isHelpless)
    {
        _unannounced.Recovery = mostInSecond;
        float room = _unannounced.RoomUpTo(MathF.Max(MostUnannounced, AtOnce * mostInSecond));
        float part = GameTime.Seconds < _struckAt + Mercy ? OfStruck : isHelpless ? OfHelpless : 1;
        return TakeAny(part * _unannounced.Add(Soften(share, room)));
    }

    private float TakeAny(float share)
    {
        _sudden.Add(share);
        return _all.Add(MathF.Min(share, _all.RoomUpTo(Most)));
    }

    /// <summary>What a great blow would take that comes in so many seconds.</summary>
    public float Foresee(float share, float mostByGreat, float might, float seconds, bool addsUp) =>
        MathF.Min(LimitGreat(might * share, mostByGreat, seconds, addsUp), _all.RoomUpTo(Most, seconds));

    private float LimitPart(BaseStats? maker, float share, float most)
    {
        if (maker != _latest) _byLatest.Forget();
        _latest = maker;
        return _byLatest.Add(most < 1 ? MathF.Min(share, _byLatest.RoomUpTo(most)) : share);
    }

    private float LimitGreat(float share, float most, float seconds, bool addsUp) =>
        most < 1 ? MathF.Min(share, addsUp ? most : _sudden.RoomUpTo(most, seconds)) : share;

    /// <summary>Light blows count in full. The more one would take of the room that is left, the less of it counts.</summary>
    private static float Soften(float share, float room) => room > 0 ? room * MathF.Tanh(share / room) : 0;

    private sealed class Strain(float recovery)
    {
        /// <summary>The share of health that can be taken again after each second.</summary>
        public float Recovery { get; set; } = recovery;

        private float _taken;
        private double _since;

        private float Taken => MathF.Max(0, _taken - Recovery * (float)(GameTime.Seconds - _since));

        /// <summary>The share that can be taken now or in some seconds, if so much can be taken at once.</summary>
        public float RoomUpTo(float most, float seconds = 0) => MathF.Max(0, most - MathF.Max(0, Taken - Recovery * seconds));

        public void Forget() => _taken = 0;

        public float Add(float share)
        {
            (_taken, _since) = (Taken + share, GameTime.Seconds);
            return share;
        }
    }
}
