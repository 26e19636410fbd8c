using Talvik.Abilities;
using Talvik.Entities;

namespace Fights.Honesty;

// What becomes of heroes whose cards were pressed for a great blow.
internal sealed partial class Promises
{
    /// <summary>Seconds before a blow at which a press still comes in time.</summary>
    private const float InTime = 0.7f;

    /// <summary>Since when each of them is on the way, or waits for their moment.</summary>
    private readonly Dictionary<Character, float> _called = [];

    private void FollowPresses()
    {
        foreach (var (slot, hero) in _fight.Heroes.Index())
        {
            if (hero.Stats.IsIncapacitated || !_keys.IsCalled(slot)) _called.Remove(hero);
            else _called.TryAdd(hero, _fight.Seconds);
        }
    }

    private void PressCounts(Ability blow)
    {
        foreach (var (hero, since) in _called)
            if (_fight.Seconds - since > InTime && GreatBlows.Stops(hero.AbilitySet.Card!, blow))
                Note(Promise.PressCounts, $"{NameOf(blow)}, {hero.Config.Name}, {_fight.Seconds - since:f1} s, {_fight.Party.Mana:f0} mana");
    }
}
