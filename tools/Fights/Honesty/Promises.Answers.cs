using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Honesty;

// What becomes of a press, and of what cards have foretold.
internal sealed partial class Promises
{
    /// <summary>Seconds for which a foe may still ask after the press, and before which a "Soon" must have gone if it does not come.</summary>
    private const float Unseen = 0.15f, Ahead = 2;

    /// <summary>The great blow that each hero was pressed for, when, and for how long their friends were asked for it since.</summary>
    private readonly Dictionary<Character, (Ability Blow, double BegunAt, float Second, float Asked)> _sent = [];

    /// <summary>The great blow that a press on each card would have gone for at the last look.</summary>
    private readonly Dictionary<Character, Ability?> _goals = [];

    /// <summary>When each word was last promised, and by whom. Whoever falls owes nothing.</summary>
    private readonly Dictionary<BlowAnswer, (double At, BaseStats[] By)> _soon = [];
    private HashSet<Ability> _woundUp = [];

    /// <summary>
    /// Only a press that has ended the blow tells: whoever came too late, or was knocked over, is rightly followed by somebody else.
    /// </summary>
    private void AnsweredMeansCalm()
    {
        for (int slot = 0; slot < _fight.Heroes.Length; slot++)
        {
            var hero = _fight.Heroes[slot];
            if (_keys.IsCalled(slot)) Send(hero);
            _goals[hero] = hero.BlowToStop;
        }
        foreach (var (hero, sent) in _sent.ToArray())
        {
            bool isOver = sent.Blow.Phase != AbilityPhase.Casting || sent.Blow.BegunAt != sent.BegunAt;
            if (!isOver)
            {
                if (_fight.Seconds > sent.Second + Unseen && _answers.Dangers.Any(danger => danger.Blow == sent.Blow && danger.IsOpen))
                    _sent[hero] = sent with { Asked = sent.Asked + FightGame.FrameTime };
                continue;
            }
            _sent.Remove(hero);
            if (sent.Asked > Unseen && sent.Blow.WasCalledOff)
                Note(Promise.AnsweredMeansCalm, $"{NameOf(sent.Blow)}, {hero.Config.Name}, {sent.Asked:f1} s");
        }
    }

    /// <summary>Their card was pressed. Whoever else is pressed for the same blow afterwards changes nothing.</summary>
    private void Send(Character? hero)
    {
        if (hero != null && !_sent.ContainsKey(hero) && _goals.GetValueOrDefault(hero) is { Phase: AbilityPhase.Casting } goal
            && !_sent.Values.Any(other => other.Blow == goal)) _sent[hero] = (goal, goal.BegunAt, _fight.Seconds, 0);
    }

    /// <summary>Of two that come together the second one is still to be seen.</summary>
    private void SoonComes()
    {
        HashSet<Ability> now = [.. GreatBlows.FindWoundUp(_combat)];
        foreach (var blow in now.Except(_woundUp))
        {
            var coming = _combat.ActiveEnemies.Select(GreatBlows.FindForetold).OfType<Ability>().Append(blow)
                .SelectMany(next => _fight.Heroes.Select(hero => GreatBlows.CallTo(hero, next))).OfType<BlowAnswer>();
            var broken = _soon
                .Where(static word => GameTime.RealSeconds - word.Value.At < Ahead && Array.Exists(word.Value.By, static foe => !foe.IsDead))
                .Select(static word => word.Key).Except(coming).ToArray();
            if (broken.Length > 0)
                Note(Promise.SoonComes, $"{NameOf(blow)}, {GreatBlows.CallOf(blow)} for {string.Join(", ", broken)}");
        }
        if (now.Count > 0) _soon.Clear();
        _woundUp = now;
        if (now.Count > 0) return;
        foreach (var advice in _cards.Select(static card => card.Advice).Where(static advice => advice.Says == CardSays.Soon))
            _soon[advice.Answer] = (GameTime.RealSeconds, FindWhoAsksFor(advice.Answer));
    }

    private BaseStats[] FindWhoAsksFor(BlowAnswer answer) => Array.FindAll(_combat.ActiveEnemies, foe =>
        GreatBlows.FindForetold(foe) is { } blow && Array.Exists(_fight.Heroes, hero => GreatBlows.CallTo(hero, blow) == answer));
}
