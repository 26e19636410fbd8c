using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;

namespace Fights.Players;

/// <summary>What a fight leaves to the player: what the mana bar allows, and how many cards are worth a press while no foe asks for any.</summary>
/// <param name="betweenLooks">Seconds.</param>
public sealed class Chances(CombatService combat, FinishService finishes, float betweenLooks)
{
    /// <summary>The share of health below which a healer's card is worth its price.</summary>
    private const float Hurt = 0.7f;

    private readonly Dictionary<Ability, double> _asked = [];
    private readonly List<float> _breaths = [];
    private readonly Stretches _greys = new(betweenLooks), _lulls = new(betweenLooks);
    private readonly List<float> _mana = [];
    private readonly List<int> _plans = [];
    private bool _wasFinish, _wasBurst;
    private Ability[] _lastWords = [];
    private float? _answeredAt;

    /// <summary>Of the party, at each look. A bar that is always dry leaves nothing to choose, one that is always full no reason to.</summary>
    public float[] Mana => [.. _mana];

    /// <summary>Seconds for which no hero's card could be pressed, each time.</summary>
    public float[] Greys => _greys.All;

    /// <summary>
    /// Seconds for which no card was worth more than a moment before or after, each time: no word, nothing to burst, and nobody hurt.
    /// </summary>
    public float[] Lulls => _lulls.All;

    /// <summary>How many cards were worth a press, at each look at which no foe asked for any.</summary>
    public int[] Plans => [.. _plans];

    /// <summary>What foes have asked for with a word, and how often there was a card for it, but no mana.</summary>
    public int Asked { get; private set; }
    public int Dry { get; private set; }

    /// <summary>Seconds from the end of each word that was answered to the next one, if any came, without those of pairs: the time for plans.</summary>
    public float[] Breaths => [.. _breaths];

    /// <summary>How often a card has burst what stuck to foes.</summary>
    public int Burst { get; private set; }

    /// <summary>How often a card could fell somebody, or burst what sticks to several foes.</summary>
    public int Finishes { get; private set; }
    public int Bursts { get; private set; }

    /// <summary>Presses in answer to a word, and all others.</summary>
    public int Answers { get; private set; }
    public int OwnIdeas { get; private set; }

    public void Look(Fight fight, Character[] heroes)
    {
        Ability[] ready = [.. heroes.Select(static hero => hero.ReadyCard).OfType<Ability>().Where(static card => card.CanCast(target: null))];
        float lowest = heroes.Min(static hero => hero.Stats.HealthShare);
        int plans = ready.Count(card => HasReason(card, lowest));
        _mana.Add(fight.Party.Mana);
        _greys.Note(ready.Length == 0, fight.Seconds);
        _lulls.Note(plans == 0, fight.Seconds);

        Ability[] words = [.. GreatBlows.FindWoundUp(combat).Where(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait)];
        if (words.Length == 0) _plans.Add(plans);
        if (words.Length > 0) _lastWords = words;
        else if (_lastWords.Length > 0)
        {
            _answeredAt = Array.TrueForAll(_lastWords, static word => word.WasCalledOff) ? fight.Seconds : null;
            _lastWords = [];
        }
        foreach (var word in words)
        {
            if (_asked.TryGetValue(word, out double begun) && begun == word.BegunAt) continue;
            _asked[word] = word.BegunAt;
            Asked++;
            if (_answeredAt is { } answered && !IsSecond(word)) _breaths.Add(fight.Seconds - answered);
            _answeredAt = null;
            Ability[] able = [.. heroes.Where(hero => GreatBlows.IsMeantFor(hero, word)).Select(static hero => hero.AbilitySet.Card)
                .OfType<Ability>().Where(static card => card.Phase == AbilityPhase.Idle)];
            if (able.Length > 0 && able.All(card => card.ManaCost > fight.Party.Mana)) Dry++;
        }

        bool isFinish = finishes.By != null, isBurst = ready.Any(card => combat.FindCombos(card).Count > 1);
        if (isFinish && !_wasFinish) Finishes++;
        if (isBurst && !_wasBurst) Bursts++;
        (_wasFinish, _wasBurst) = (isFinish, isBurst);
    }

    public void CountPress(Ability card)
    {
        if (combat.FindCombos(card).Count > 0) Burst++;
        if (GreatBlows.FindWoundUp(combat).Any() || combat.ActiveEnemies.Any(static foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null))
            Answers++;
        else OwnIdeas++;
    }

    private static bool IsSecond(Ability word) => GreatBlows.FindPartner(word) is { } first && first.BegunAt < word.BegunAt;

    private bool HasReason(Ability card, float lowest) => GreatBlows.FindWoundUp(combat).Any(blow => GreatBlows.Stops(card, blow))
        || combat.FindCombos(card).Count > 0 || combat.FindPrepared(card) != null
        || finishes.By is { } hero && hero == card.AbilitySource.Character
        || combat.ActiveEnemies.Any(foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null && GreatBlows.UsesOpening(card, foe, combat))
        || (lowest < Hurt && card.AbilitySource.Character!.Config.Role == CharacterRole.Healer);

    /// <summary>How long something went on, each time.</summary>
    private sealed class Stretches(float betweenLooks)
    {
        private readonly List<float> _all = [];
        private float _since;

        public float[] All => [.. _all];

        public void Note(bool goesOn, float now)
        {
            if (goesOn) return;
            if (now - _since > betweenLooks * 1.5f) _all.Add(now - _since);
            _since = now;
        }
    }
}
