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
    private const string Stops = "Stop!", Hits = "Hit!", Waits = "Wait!";
    internal const string Heals = "Heal!";

    /// <summary>The same in the last part of the clock.</summary>
    private const string StopsLate = "Stop now!";

    /// <summary>Why a card that stops other blows would not stop this one.</summary>
    private const string SeenThrough = "Not twice", TooFar = "Too far", TooLate = "Too late", AimsElsewhere = "Other foe", Changed = "No stop";

    /// <summary>Why a card that stops some of a bunch is not asked for: another one stops more of them.</summary>
    private const string OnlyOne = "Only one", OnlySome = "Only some";

    /// <summary>Why a card cannot be used now: it is ready before the blow comes, or it is not.</summary>
    private const string Soon = "Soon", NotYet = "Not yet";

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>When each blow was last seen to be as good as stopped.</summary>
    private readonly Dictionary<Ability, double> _answered = [];

    private float _nextLook;
    private bool _answersAreShown;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0) return;
        _nextLook = BetweenLooks;
        ShowCalled();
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
        bool[] areAsked = Array.ConvertAll(blows, IsUnanswered), canBeHealed = Array.ConvertAll(blows, CanHeal);
        var answers = _spawnedViewModels.ConvertAll(panel => FindAnswers(panel, blows, areAsked, canBeHealed));
        LeaveBunchToTheBest(answers, blows);
        int urgent = FindMostUrgent(blows, areAsked, answers);
        bool isLate = urgent >= 0 && GreatBlows.IsLate(blows[urgent]);
        BlowAnswer? asked = null;
        string? keys = null, stunningKeys = null;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var ability = _spawnedViewModels[i].Ability;
            // Whatever else a card would do, first of all it must not set off a trap.
            bool waits = Array.Exists(answers[i], static answer => answer.Use == BlowAnswer.Wait);
            var (use, obstacle) = waits ? new CardLine(BlowAnswer.Wait) : urgent >= 0 && answers[i].Length > 0 ? answers[i][urgent] : default;
            // It stays between the blows too, so that players can plan who stops the next one. During another foe's blow it would mislead.
            if (urgent < 0 && isTrickKnown && ability is { AbilitySource.Stats.IsDead: false } && IsSeenThrough(ability)) obstacle ??= SeenThrough;
            _spawnedViewModels[i].ShowAnswer(use is { } does && !waits ? LookOf(does, blows[urgent]) : use, WordFor(use, isLate),
                use == null ? obstacle : null, isLate: use == BlowAnswer.Stop && isLate);
            if (use == null || waits) continue;
            asked = use;
            if (GreatBlows.Stuns(ability!)) stunningKeys = WithKeyOf(i, stunningKeys);
            else keys = WithKeyOf(i, keys);
        }
        // Cards that make foes dizzy are named last: where another one will do they are better kept.
        keys = Either(keys, stunningKeys);
        // A potion heals too. It is asked for only where no card helps, since there are few.
        bool doCardsHelp = asked != null;
        for (int i = 0; i < _spawnedPotionButtons.Count; i++)
        {
            bool heals = urgent >= 0 && !doCardsHelp && CanDrink(_spawnedPotionButtons[i], blows[urgent]);
            _spawnedPotionButtons[i].ShowHealing(heals);
            if (heals && asked == null && i < _potionKeyBindings.Length) (asked, keys) = (BlowAnswer.Heal, ControlPaths.NameOf(_potionKeyBindings[i]));
        }
        for (int i = 0; i < _stopSigns.Length; i++)
        {
            if (i >= blows.Length) _stopSigns[i].Show(foe: null);
            else if (i != urgent) ShowSign(_stopSigns[i], blows[i], isQuiet: true);
            else if (GreatBlows.AnswerTo(blows[i]) == BlowAnswer.Wait) ShowSign(_stopSigns[i], blows[i], use: BlowAnswer.Wait);
            else ShowSign(_stopSigns[i], blows[i], asked, keys, isLate);
        }
        for (int i = 0; i < blows.Length; i++)
            foreach (var module in blows[i].OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = i != urgent;
    }

    /// <param name="use">What cards do about the blow, if anything.</param>
    private static void ShowSign(StopSign sign, Ability blow, BlowAnswer? use = null, string? keys = null, bool isLate = false, bool isQuiet = false)
    {
        var wanted = GreatBlows.AnswerTo(blow);
        sign.Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, WordFor(use, isLate), keys, LookOf(use ?? wanted, blow), isQuiet,
            lastPart: use == BlowAnswer.Stop && GreatBlows.HasLastPart(blow) ? GreatBlows.LastPart : 0);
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
                : answers.Exists(card => card.Length > 0 && card[i].Use != null) ? 0
                : _spawnedPotionButtons.Exists(potion => CanDrink(potion, blows[i])) ? 0 : 2;
            if (turn < first) (urgent, first) = (i, turn);
        }
        return urgent;
    }

    private static string? WordFor(BlowAnswer? use, bool isLate) => use switch
    {
        BlowAnswer.Stop => isLate ? StopsLate : Stops,
        BlowAnswer.Heal => Heals,
        BlowAnswer.Strike => Hits,
        BlowAnswer.Wait => Waits,
        _ => null,
    };

    /// <summary>What only heals foes looks like healing, and not like an alarm.</summary>
    private static BlowAnswer LookOf(BlowAnswer use, Ability blow) => GreatBlows.OnlyHeals(blow) ? BlowAnswer.Heal : use;

    /// <summary>One for each blow; none at all from whoever is busy.</summary>
    private static CardLine[] FindAnswers(CombatCharacterPanelViewModel panel, Ability[] blows, bool[] areAsked, bool[] canBeHealed)
    {
        if (panel.Ability is not { AbilitySource: { Stats.IsDead: false, Character.RunsToStop: null }, Phase: AbilityPhase.Idle or AbilityPhase.Cooldown })
            return [];
        var answers = new CardLine[blows.Length];
        for (int i = 0; i < blows.Length; i++)
            if (areAsked[i]) answers[i] = FindAnswer(panel, blows[i], canBeHealed[i]);
        return answers;
    }

    /// <summary>
    /// Of a bunch that strikes together one card may stop several. Only those that stop most of them are asked for. Who was asked already is not sent
    /// away when the bunch moves.
    /// </summary>
    private void LeaveBunchToTheBest(List<CardLine[]> answers, Ability[] blows)
    {
        bool[] areBunch = Array.ConvertAll(blows, static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Strike);
        if (!areBunch.Contains(true)) return;
        int most = answers.Select(CountStopped).DefaultIfEmpty().Max(); // there may be no cards yet
        if (most < 2) return;
        foreach (var (place, card) in answers.Index())
        {
            int stopped = CountStopped(card);
            if (stopped == most || _spawnedViewModels[place].IsAsked) continue;
            string? reason = stopped switch { 0 => null, 1 => OnlyOne, _ => OnlySome };
            for (int i = 0; i < card.Length; i++)
                if (areBunch[i]) card[i] = new(null, reason);
        }

        int CountStopped(CardLine[] card) => card.Where((answer, i) => areBunch[i] && answer.Use == BlowAnswer.Stop).Count();
    }

    private static bool CanDrink(PotionButton button, Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Heal
        && button.Ability is { } potion && potion.CanCast(target: null) && GreatBlows.Suits(potion, blow);

    /// <summary>Whether a card could be pressed now that heals whom the blow is aimed at.</summary>
    private bool CanHeal(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Heal && _spawnedViewModels.Exists(panel =>
        panel.Ability is { AbilitySource.Stats.IsDead: false } ability && FindObstacle(ability) == null && GreatBlows.Suits(ability, blow));

    private string? WithKeyOf(int card, string? keys) =>
        card < _abilityKeyBindings.Length ? Either(keys, ControlPaths.NameOf(_abilityKeyBindings[card])) : keys;

    private static string? Either(string? keys, string? others) => keys == null ? others : others == null ? keys : $"{keys}/{others}";

    private bool IsSeenThrough(Ability ability) =>
        _combatService.ActiveEnemies.Any(foe => !foe.IsDead && GreatBlows.WarinessOf(foe)?.HasSeenThrough(ability) == true);

    /// <summary>What only helps to stop a blow needs no excuse when it cannot be used now.</summary>
    /// <param name="canBeHealed">Somebody else's card does better than to make the blow's maker dizzy.</param>
    private static CardLine FindAnswer(CombatCharacterPanelViewModel panel, Ability blow, bool canBeHealed)
    {
        var ability = panel.Ability!;
        if (panel is { IsAsked: false, IsExcused: false } && blow.RemainingCharge < Readable) return default;
        string? obstacle = FindObstacle(ability);
        var use = GreatBlows.FindUse(ability, blow);
        if (canBeHealed && use != BlowAnswer.Heal) return default;
        if (use is { } does)
        {
            if (obstacle == null && (panel.IsAsked || GreatBlows.FindUse(ability, blow, panel.IsExcused ? Expected : Readable) == does)) return new(does);
            if (does is not (BlowAnswer.Stop or BlowAnswer.Heal)) return default;
            if (obstacle == null) return panel.IsExcused ? new(null, TooLate) : default;
            if (obstacle != NotYet || GreatBlows.FindUse(ability, blow, ability.RemainingCharge + Readable) != does) return new(null, obstacle);
            return panel.IsExcused || ability.RemainingCharge >= Readable ? new(null, Soon) : default;
        }
        if (GreatBlows.AnswerTo(blow) == BlowAnswer.Wait) return default;
        if (!GreatBlows.WouldStop(ability, blow)) return new(null, obstacle == null ? FindShortcoming(ability, blow) : null);
        if (GreatBlows.IsBarricaded(blow.AbilitySource.Stats!)) return new(null, obstacle == null ? TooFar : null); // everybody is on the way there
        return new(null, SeenThrough);
    }

    private static string? FindShortcoming(Ability ability, Ability blow) => GreatBlows.FindShortcoming(ability, blow) switch
    {
        Shortcoming.OutOfReach => TooFar,
        Shortcoming.AimsElsewhere => AimsElsewhere,
        Shortcoming.TooLate => TooLate,
        Shortcoming.OnlyWhileNotCharged => Changed,
        _ => null,
    };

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
