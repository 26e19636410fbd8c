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
    /// Nobody can answer a blow that comes without a sign, so such blows press for as long as foes stand, but beginners never lose much at once by them.
    /// </summary>
    private const float MostUnannounced = 0.08f;

    /// <summary>What a single one of them takes at most, however hard foes press: only great blows are to startle.</summary>
    private const float HeaviestUnannounced = 0.15f;

    /// <summary>A great blow leaves a healthy hero standing, whatever comes with it. One that follows soon takes less: whoever missed two can still mend it.</summary>
    private const float Most = 0.85f;

    /// <summary>The share of health that a hero has to lose within some seconds for players to worry.</summary>
    private const float Worrying = 0.25f;

    /// <summary>What was taken without a sign, what great blows find taken already, what no blow at all goes beyond, and what players worry about.</summary>
    private readonly Strain _unannounced = new(recovery: 0.032f), _sudden = new(recovery: 0.07f), _all = new(recovery: 0.3f), _lately = new(recovery: 0.02f);

    /// <summary>Foes have lately taken much of the hero's health, whether by great blows or by many plain ones.</summary>
    public bool IsBeatenDown => _lately.RoomUpTo(Worrying) <= 0;

    /// <summary>What came before is over: nobody is to be helped because of it.</summary>
    public void BeginFight()
    {
        _lately.Forget();
        Brace();
    }

    /// <summary>
    /// Plain blows are light for a while: when a fight begins, as all foes strike first in the same moment, and behind a great hit, which alone is to hurt.
    /// </summary>
    private void Brace() => _unannounced.Add(_unannounced.RoomUpTo(MostUnannounced));

    /// <param name="share">Of the full health, that the change would take.</param>
    /// <param name="mostByGreat">The share that this maker's great blows take at once, with all that come together. 1 sets no limit.</param>
    /// <param name="might">Of these foes: how many times as much their plain blows may take as those of foes whom squads usually meet.</param>
    /// <returns>The share that it takes.</returns>
    public float Take(HealthChangedSource change, float share, float mostByGreat, float might)
    {
        if (change.IsUnannounced) share = might * _unannounced.Add(Soften(MathF.Min(share, HeaviestUnannounced) / might, _unannounced.RoomUpTo(MostUnannounced)));
        else
        {
            if (mostByGreat < 1) share = MathF.Min(share, _sudden.RoomUpTo(mostByGreat));
            if (share >= BaseStats.GreatHit) Brace();
        }
        _sudden.Add(share);
        return _lately.Add(_all.Add(MathF.Min(share, _all.RoomUpTo(Most))));
    }

    /// <summary>What a great blow would take that comes in so many seconds.</summary>
    public float Foresee(float share, float mostByGreat, float seconds) =>
        MathF.Min(mostByGreat < 1 ? MathF.Min(share, _sudden.RoomUpTo(mostByGreat, seconds)) : share, _all.RoomUpTo(Most, seconds));

    /// <summary>Light blows count in full. The more one would take of the room that is left, the less of it counts.</summary>
    private static float Soften(float share, float room) => room > 0 ? room * MathF.Tanh(share / room) : 0;

    /// <param name="recovery">The share of health that can be taken again after each second.</param>
    private sealed class Strain(float recovery)
    {
        private float _taken;
        private double _since;

        private float Taken => MathF.Max(0, _taken - recovery * (float)(GameTime.Seconds - _since));

        /// <summary>The share that can be taken now or in some seconds, if so much can be taken at once.</summary>
        public float RoomUpTo(float most, float seconds = 0) => MathF.Max(0, most - MathF.Max(0, Taken - recovery * seconds));

        public void Forget() => _taken = 0;

        public float Add(float share)
        {
            (_taken, _since) = (Taken + share, GameTime.Seconds);
            return share;
        }
    }
}
