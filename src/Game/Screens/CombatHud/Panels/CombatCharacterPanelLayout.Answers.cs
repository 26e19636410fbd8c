using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock, the cards that answer it say how, and the foe wears their keys. Of several blows the player
// is asked about one at a time, and the others step back.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds for which a word has to stay true when it appears: nobody reads it and presses sooner.</summary>
    private const float Readable = 1;

    /// <summary>The same for a card that has told for a while why it cannot be used: whoever waits for it presses sooner.</summary>
    private const float Expected = 0.6f;

    /// <summary>Seconds that an answer may still fly once its cast is over.</summary>
    private const float Flight = 0.8f;

    /// <summary>What to do. Each has its colour, on the card and over the foe.</summary>
    private const string Stops = "Stop!", Heals = "Heal!", Hits = "Hit!", Waits = "Wait!";

    /// <summary>The same in the last part of the clock.</summary>
    private const string StopsLate = "Stop now!", HitsLate = "Hit now!";

    /// <summary>Why a card that stops other blows would not stop this one.</summary>
    private const string SeenThrough = "Not twice", TooLate = "Too late";

    /// <summary>Why a card cannot be used now: it is ready before the blow comes, or it is not.</summary>
    private const string Soon = "Soon", NotYet = "Not yet";

    /// <summary>On the card of whoever runs to a great blow to stop it.</summary>
    private const string Comes = "Coming!";

    /// <summary>Stands over a foe in the place of keys while no card or potion helps.</summary>
    private const string Nobody = "Nobody can";

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>When each blow was last seen to be as good as stopped.</summary>
    private readonly Dictionary<Ability, double> _answered = [];

    /// <summary>What cards said "Stop!" about at the last look.</summary>
    private Ability? _toBeStopped;
    private float _nextLook;
    private bool _answersAreShown;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0) return;
        _nextLook = BetweenLooks;
        ShowCalled();
        ShowCalls();
        ShowNeed();
        ShowCombos();
        bool isAsked = GreatBlows.IsAnyWoundUp(_combatService);
        bool isTrickKnown = IsAnyTrickKnown(), isTold = isAsked || isTrickKnown;
        ShowOpening(isAsked ? null : FindOpenFoe());
        if (isTold || _answersAreShown)
            ShowAnswers([.. GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge)], isTrickKnown);
        if (!isAsked) _answered.Clear();
        _answersAreShown = isTold;
    }

    private void ShowCalled()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party || party.Object.Get<PlayerController>() is not { } controller) return;
        for (int slot = 0; slot < Math.Min(party.Members.Length, _spawnedViewModels.Count); slot++) _spawnedViewModels[slot].ShowCalled(controller.IsCalled(slot));
    }

    private bool IsAnyTrickKnown()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && GreatBlows.WarinessOf(foe) is { KnowsTrick: true }) return true;
        return false;
    }

    /// <summary>Whoever has answered a blow is not asked for a second card, and for one that will hit nobody the first is better kept.</summary>
    private bool IsUnanswered(Ability blow)
    {
        var heroes = _partyService.LocalPlayerPartyValue?.Members ?? [];
        if (GreatBlows.IsAnswered(blow, heroes)) _answered[blow] = GameTime.Seconds;
        if (GreatBlows.IsWasted(blow, heroes)) return false;
        return !_answered.TryGetValue(blow, out double last) || GameTime.Seconds - last > Flight;
    }

    /// <param name="blows">The next one first. Each foe wears a sign, as far as there are any.</param>
    /// <param name="isTrickKnown">To any foe.</param>
    private void ShowAnswers(Ability[] blows, bool isTrickKnown)
    {
        bool[] areAsked = Array.ConvertAll(blows, IsUnanswered);
        var ways = Array.ConvertAll(blows, FindWay);
        var answers = _spawnedViewModels.ConvertAll(panel => FindAnswers(panel, blows, areAsked, ways));
        LeaveBunchToTheBest(answers, blows);
        LeaveShieldsToOthers(answers, blows);
        int urgent = FindMostUrgent(blows, areAsked, answers);
        BlowAnswer? asked = null;
        List<string> keys = [], stunningKeys = [];
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var ability = panel.Ability;
            // Whatever else a card would do, first of all it must not set off a trap.
            bool waits = Array.Exists(answers[i], static answer => answer.Use == BlowAnswer.Wait);
            var (use, obstacle) = waits ? new CardLine(BlowAnswer.Wait) : urgent >= 0 && answers[i].Length > 0 ? answers[i][urgent] : default;
            // It stays between the blows too, so that players can plan who stops the next one. During another foe's blow it would mislead.
            if (urgent < 0 && isTrickKnown && ability is { AbilitySource.Stats.IsDead: false } && IsSeenThrough(ability)) obstacle ??= SeenThrough;
            if (ability?.AbilitySource.Character?.RunsToStop != null) obstacle = Comes;
            panel.Say(CardTopic.Trap, waits ? new(Waits, CardLook.Wait) : null);
            panel.Say(CardTopic.Blow, use is { } does && !waits ? WordAbout(blows[urgent], does, ability!) : null);
            panel.Say(CardTopic.Excuse, use == null && obstacle != null ? new(obstacle, CardLook.Excuse) : null);
            if (use == null || waits) continue;
            asked = use;
            (GreatBlows.Stuns(ability!) ? stunningKeys : keys).AddRange(KeyOf(i));
        }
        _toBeStopped = asked == BlowAnswer.Stop ? blows[urgent] : null;
        // Cards that make foes dizzy are named last: where another one will do they are better kept.
        keys.AddRange(stunningKeys);
        // A potion heals too. It is asked for only where no card helps, since there are few.
        bool doCardsHelp = asked != null;
        for (int i = 0; i < _spawnedPotionButtons.Count; i++)
        {
            bool heals = urgent >= 0 && !doCardsHelp && CanDrink(_spawnedPotionButtons[i], blows[urgent]);
            _spawnedPotionButtons[i].ShowHealing(heals);
            if (heals && asked == null && i < _potionKeyBindings.Length) (asked, keys) = (BlowAnswer.Heal, [ControlPaths.NameOf(_potionKeyBindings[i])]);
        }
        ShowSigns(blows, urgent, answers, asked, keys);
        for (int i = 0; i < blows.Length; i++)
            foreach (var module in blows[i].OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = i != urgent;
    }

    /// <param name="asked">What cards or potions do about the most urgent blow, if anything.</param>
    private void ShowSigns(Ability[] blows, int urgent, List<CardLine[]> answers, BlowAnswer? asked, List<string> keys)
    {
        for (int i = 0; i < _stopSigns.Length; i++)
        {
            if (i >= blows.Length)
            {
                _stopSigns[i].Show(who: null);
                continue;
            }
            var blow = blows[i];
            bool isQuiet = i != urgent;
            var call = isQuiet ? GreatBlows.CallOf(blow) : asked ?? GreatBlows.CallOf(blow);
            bool wantsHelp = !isQuiet && call != BlowAnswer.Wait;
            string? note = !wantsHelp || asked != null ? null : IsAny(answers, i, static card => card.Obstacle == Soon) ? Soon : Nobody;
            // Each clock turns yellow that a card can stop, also while the player is asked about another.
            float lastPart = IsAny(answers, i, static card => card.Use == BlowAnswer.Stop) ? GreatBlows.LastPart : 0;
            string? word = isQuiet ? null : WordFor(call, isLate: asked != null && GreatBlows.IsLate(blow), doesAnyStrike: IsStoppedByAnyStrike(blow));
            _stopSigns[i].Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, word, wantsHelp ? keys : null, note,
                LookOf(call, blow), isQuiet, lastPart);
        }
    }

    /// <summary>The next one that a card or potion still answers. What only wants patience comes after it, and last what nobody can help.</summary>
    /// <returns>-1 if all are answered.</returns>
    private int FindMostUrgent(Ability[] blows, bool[] areAsked, List<CardLine[]> answers)
    {
        int urgent = -1, first = int.MaxValue;
        for (int i = 0; i < blows.Length; i++)
        {
            if (!areAsked[i]) continue;
            int turn = GreatBlows.AnswerTo(blows[i]) == BlowAnswer.Wait ? 1
                : IsAny(answers, i, static card => card.Use != null) ? 0
                : _spawnedPotionButtons.Exists(potion => CanDrink(potion, blows[i])) ? 0 : 2;
            if (turn < first) (urgent, first) = (i, turn);
        }
        return urgent;
    }

    /// <param name="blow">Its place among the blows.</param>
    private static bool IsAny(List<CardLine[]> answers, int blow, Predicate<CardLine> what) =>
        answers.Exists(card => card.Length > 0 && what(card[blow]));

    /// <summary>What everything on the screen says when a blow asks for this.</summary>
    /// <param name="doesAnyStrike">Whether the blow is stopped by any card that strikes, and not only by those that make foes dizzy.</param>
    internal static string WordFor(BlowAnswer use, bool isLate = false, bool doesAnyStrike = false) => use switch
    {
        BlowAnswer.Heal => Heals,
        BlowAnswer.Strike => Hits,
        BlowAnswer.Wait => Waits,
        _ when doesAnyStrike => isLate ? HitsLate : Hits,
        _ => isLate ? StopsLate : Stops,
    };

    private static bool IsStoppedByAnyStrike(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Strike;

    private static CardWord WordAbout(Ability blow, BlowAnswer use, Ability card)
    {
        bool isLate = use == BlowAnswer.Stop && GreatBlows.IsLate(blow);
        return new(WordFor(use, isLate, IsStoppedByAnyStrike(blow) && GreatBlows.Strikes(card)), LookOf(use, blow) == BlowAnswer.Heal ? CardLook.Heal : CardLook.Alarm, isLate);
    }

    /// <summary>What only heals foes looks like healing, and not like an alarm.</summary>
    private static BlowAnswer LookOf(BlowAnswer use, Ability blow) => GreatBlows.OnlyHeals(blow) ? BlowAnswer.Heal : use;

    /// <summary>One for each blow; none at all from whoever is busy.</summary>
    private static CardLine[] FindAnswers(CombatCharacterPanelViewModel panel, Ability[] blows, bool[] areAsked, BlowAnswer?[] ways)
    {
        if (panel.Ability is not { AbilitySource: { Stats.IsDead: false, Character.RunsToStop: null }, Phase: AbilityPhase.Idle or AbilityPhase.Cooldown })
            return [];
        var answers = new CardLine[blows.Length];
        for (int i = 0; i < blows.Length; i++)
            if (areAsked[i]) answers[i] = FindAnswer(panel, blows[i], ways[i]);
        return answers;
    }

    private static bool CanDrink(PotionButton button, Ability blow) =>
        button.Ability is { } potion && potion.CanCast(target: null) && GreatBlows.FindUse(potion, blow) == BlowAnswer.Heal;

    /// <summary>
    /// What the cards are asked for if a blow can be healed or stopped: healing, as soon as a card could be pressed that does it. But whoever was told
    /// to stop it may wait for that.
    /// </summary>
    private BlowAnswer? FindWay(Ability blow) => GreatBlows.AnswerTo(blow) != BlowAnswer.Heal ? null
        : blow == _toBeStopped ? BlowAnswer.Stop
        : _spawnedViewModels.Exists(panel => panel.Ability is { AbilitySource.Stats.IsDead: false } ability
            && FindObstacle(ability) == null && GreatBlows.FindUse(ability, blow) == BlowAnswer.Heal) ? BlowAnswer.Heal : null;

    /// <summary>None if it has none.</summary>
    private List<string> KeyOf(int card) => card < _abilityKeyBindings.Length ? [ControlPaths.NameOf(_abilityKeyBindings[card])] : [];

    private bool IsSeenThrough(Ability ability) =>
        _combatService.ActiveEnemies.Any(foe => !foe.IsDead && GreatBlows.WarinessOf(foe)?.HasSeenThrough(ability) == true);

    /// <summary>What only helps to stop a blow needs no excuse when it cannot be used now.</summary>
    /// <param name="way">The only thing that is asked for, if there are two.</param>
    private static CardLine FindAnswer(CombatCharacterPanelViewModel panel, Ability blow, BlowAnswer? way)
    {
        var ability = panel.Ability!;
        if (panel is { IsAsked: false, IsExcused: false } && blow.RemainingCharge < Readable) return default;
        string? obstacle = FindObstacle(ability);
        var use = GreatBlows.FindUse(ability, blow);
        if (way != null && use != way) return default;
        if (use is { } does)
        {
            if (obstacle == null && (panel.IsAsked || GreatBlows.FindUse(ability, blow, panel.IsExcused ? Expected : Readable) == does)) return new(does);
            if (does is not (BlowAnswer.Stop or BlowAnswer.Heal)) return default;
            if (obstacle == null) return panel.IsExcused ? new(null, TooLate) : default;
            if (obstacle != NotYet || GreatBlows.FindUse(ability, blow, ability.RemainingCharge + Readable) != does) return new(null, obstacle);
            return panel.IsExcused || ability.RemainingCharge >= Readable ? new(null, Soon) : default;
        }
        if (GreatBlows.AnswerTo(blow) == BlowAnswer.Wait) return default;
        return new(null, GreatBlows.Stuns(ability) ? SeenThrough : null);
    }

    /// <summary>What keeps a hero from casting, in a word. A strike that has just begun gives way, so it is none.</summary>
    private static string? FindObstacle(Ability answer) => answer switch
    {
        { AbilitySource.Stats.IsIncapacitated: true } => "Dizzy",
        { State.Phase: not AbilityPhase.Idle } => NotYet,
        { IsAffordable: false } => "No mana",
        _ => null,
    };

    /// <summary>What a card does about a great blow, or why it does nothing. It may have nothing to say at all.</summary>
    private readonly record struct CardLine(BlowAnswer? Use, string? Obstacle = null);
}
