using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock and says what to do. Players who have yet to learn it also see which cards do that, and their
// keys. Of several blows they are asked about one at a time, and the others step back.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds for which a word has to stay true when it appears: nobody reads it and presses sooner.</summary>
    private const float Readable = 1.2f;

    /// <summary>Seconds that an answer may still fly once its cast is over.</summary>
    private const float Flight = 0.8f;

    /// <summary>On the card of whoever runs to a great blow to stop it, and on one that its maker isn't fooled by again.</summary>
    private const string Comes = "Coming!", SeenThrough = "Not twice";

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly PracticeService _practiceService = null!;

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
        ShowCalls();
        ShowNeed();
        ShowCombos();
        bool isAsked = GreatBlows.IsAnyWoundUp(_combatService);
        ShowOpening(isAsked ? null : FindOpenFoe());
        var asks = isAsked || _answersAreShown ? ShowAnswers() : null;
        ShowStoppers(asks);
        if (!isAsked) _answered.Clear();
        _answersAreShown = isAsked;
    }

    /// <summary>What a foe asks for. A blow that healing answers can be stopped like any other.</summary>
    internal static string SignFor(BlowAnswer answer) => answer == BlowAnswer.Heal ? "Stop or heal!" : WordFor(answer);

    /// <summary>What a card does.</summary>
    private static string WordFor(BlowAnswer answer) => answer switch
    {
        BlowAnswer.Heal => "Heal!",
        BlowAnswer.Strike => "Break it!",
        BlowAnswer.Wait => "Wait!",
        _ => "Stop!",
    };

    private void ShowCalled()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party || party.Object.Get<PlayerController>() is not { } controller) return;
        for (int slot = 0; slot < Math.Min(party.Members.Length, _spawnedViewModels.Count); slot++) _spawnedViewModels[slot].ShowCalled(controller.IsCalled(slot));
    }

    /// <summary>Players see at all times who stops great blows. The sign is grey on a card that would not stop the present one.</summary>
    /// <param name="blow">What they are asked about. Between the blows all foes count, so that players can plan who stops the next one.</param>
    private void ShowStoppers(Ability? blow)
    {
        foreach (var panel in _spawnedViewModels)
        {
            bool stops = panel.Ability is { AbilitySource.Stats.IsDead: false } card && GreatBlows.Stuns(card);
            panel.ShowStops(stops, stops && (blow == null ? IsSeenThrough(panel.Ability!, by: null) : !GreatBlows.Interrupts(panel.Ability!, blow)));
        }
    }

    private bool IsSeenThrough(Ability card, BaseStats? by)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && (by == null || foe == by) && GreatBlows.WarinessOf(foe) is { KnowsTrick: true } wary && wary.HasSeenThrough(card)) return true;
        return false;
    }

    /// <returns>The blow that the player is asked about, if there is any.</returns>
    private Ability? ShowAnswers()
    {
        Danger[] dangers = [.. GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge).Select(Describe)];
        var urgent = FindMostUrgent(dangers);
        // Whatever else a card would do, first of all it must not set off a trap.
        bool[] areTraps = [.. _spawnedViewModels.Select((_, card) => Array.Exists(dangers, danger => danger.Answers[card] == BlowAnswer.Wait))];
        BlowAnswer?[] answers = [.. FindAnswers(dangers, urgent).Select((answer, card) => areTraps[card] ? null : answer)];
        // Where healing helps, too, the foe asks for that.
        var asked = answers.Contains(BlowAnswer.Heal) ? BlowAnswer.Heal : Array.Find(answers, static answer => answer != null);
        List<string> keys = [];
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var answer = answers[i];
            panel.Say(CardTopic.Trap, areTraps[i] ? new(WordFor(BlowAnswer.Wait), CardLook.Wait) : null);
            panel.Say(CardTopic.Blow, answer is { } does ? WordAbout(urgent!.Blow, does, panel.Ability!) : null);
            panel.Say(CardTopic.Note, answer == null && !areTraps[i] && FindNote(panel, urgent?.Blow) is { } note ? new(note, CardLook.Note) : null);
            if (answer != null) keys.AddRange(KeyOf(i));
        }
        // A potion heals too. It is asked for only where no card helps, since there are few.
        bool doCardsHelp = asked != null;
        for (int i = 0; i < _spawnedPotionButtons.Count; i++)
        {
            bool heals = urgent != null && !doCardsHelp && CanDrink(_spawnedPotionButtons[i], urgent.Blow);
            _spawnedPotionButtons[i].ShowHealing(heals ? WordFor(BlowAnswer.Heal) : null);
            if (heals && asked == null && i < _potionKeyBindings.Length) (asked, keys) = (BlowAnswer.Heal, [ControlPaths.NameOf(_potionKeyBindings[i])]);
        }
        ShowSigns(dangers, urgent, asked, keys);
        return urgent?.Blow;
    }

    /// <param name="asked">What cards or potions do about the most urgent blow, if anything.</param>
    private void ShowSigns(Danger[] dangers, Danger? urgent, BlowAnswer? asked, List<string> keys)
    {
        for (int i = 0; i < _stopSigns.Length; i++)
        {
            // What is as good as stopped, or will hit nobody, has no clock: it would only ask for something.
            if (i >= dangers.Length || !dangers[i].IsOpen)
            {
                _stopSigns[i].Show(who: null);
                continue;
            }
            var blow = dangers[i].Blow;
            bool isQuiet = dangers[i] != urgent;
            var call = (isQuiet ? null : asked) ?? GreatBlows.CallOf(blow);
            // A clock without a word comes down on the squad, whatever the player does.
            bool isHopeless = asked == null && call == BlowAnswer.Stop && !(_partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsUpTo(party, blow));
            // Each clock turns yellow that a card can stop, also while the player is asked about another. Not for a trick that its maker knows.
            bool canPay = dangers[i].Answers.Index().Any(card => card.Item == BlowAnswer.Stop && !GreatBlows.OnlyJustStops(_spawnedViewModels[card.Index].Ability!, blow));
            float lastPart = canPay ? GreatBlows.LastPart : 0;
            _stopSigns[i].Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, isQuiet || isHopeless ? null : SignFor(call),
                isQuiet || IsKnown(call, blow) ? null : keys, LookOf(call, blow), isQuiet, lastPart);
        }
        foreach (var danger in dangers)
            foreach (var module in danger.Blow.OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = danger != urgent;
    }

    /// <summary>The next one that a card or potion still answers. What only wants patience comes after it, and last what nobody can help.</summary>
    private Danger? FindMostUrgent(Danger[] dangers) => dangers.Where(static danger => danger.IsOpen).MinBy(danger =>
        GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait ? 1
        : Array.Exists(danger.Answers, static answer => answer != null) || _spawnedPotionButtons.Exists(potion => CanDrink(potion, danger.Blow)) ? 0 : 2);

    /// <summary>Whoever has answered a blow is not asked for a second card, and for one that will hit nobody the first is better kept.</summary>
    private bool IsOpen(Ability blow)
    {
        var heroes = _partyService.LocalPlayerPartyValue?.Members ?? [];
        if (GreatBlows.IsAnswered(blow, heroes)) _answered[blow] = GameTime.Seconds;
        if (GreatBlows.IsWasted(blow, heroes)) return false;
        return !_answered.TryGetValue(blow, out double last) || GameTime.Seconds - last > Flight;
    }

    private Danger Describe(Ability blow)
    {
        bool isOpen = IsOpen(blow);
        return new Danger(blow, isOpen, [.. _spawnedViewModels.Select(panel => isOpen ? FindAnswer(panel, blow) : null)]);
    }

    /// <summary>What each card does about the most urgent blow. Of a bunch that strikes together it may stop another one instead.</summary>
    private BlowAnswer?[] FindAnswers(Danger[] dangers, Danger? urgent)
    {
        if (urgent == null) return new BlowAnswer?[_spawnedViewModels.Count];
        if (GreatBlows.AnswerTo(urgent.Blow) != BlowAnswer.Strike) return urgent.Answers;
        var bunch = Array.FindAll(dangers, static danger => GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Strike);
        return [.. urgent.Answers.Select((answer, card) => answer ?? Array.Find(bunch, danger => danger.Answers[card] != null)?.Answers[card])];
    }

    /// <summary>What the card does about the blow, if its player has time to read that.</summary>
    private static BlowAnswer? FindAnswer(CombatCharacterPanelViewModel panel, Ability blow)
    {
        if (panel.ReadyAbility is not { } card || GreatBlows.FindUse(card, blow) is not { } answer) return null;
        return panel.IsAsked || (blow.RemainingCharge >= Readable && GreatBlows.FindUse(card, blow, later: Readable) == answer) ? answer : null;
    }

    private string? FindNote(CombatCharacterPanelViewModel panel, Ability? blow) => panel.Ability?.AbilitySource.Character?.RunsToStop is { Phase: AbilityPhase.Casting } ? Comes
        : blow != null && panel.ReadyAbility is { } card && GreatBlows.CallOf(blow) == BlowAnswer.Stop && !_practiceService.KnowsRings
            && IsSeenThrough(card, blow.AbilitySource.Stats) ? SeenThrough : null;

    private static bool CanDrink(PotionButton button, Ability blow) =>
        button.Ability is { } potion && potion.CanCast(target: null) && GreatBlows.FindUse(potion, blow) == BlowAnswer.Heal;

    /// <summary>None if it has none.</summary>
    private List<string> KeyOf(int card) => card < _abilityKeyBindings.Length ? [ControlPaths.NameOf(_abilityKeyBindings[card])] : [];

    private CardWord WordAbout(Ability blow, BlowAnswer answer, Ability card) =>
        new(WordFor(answer), LookOf(answer, blow) == BlowAnswer.Heal ? CardLook.Heal : CardLook.Alarm,
            IsLate: answer == BlowAnswer.Stop && GreatBlows.IsLate(blow) && !GreatBlows.OnlyJustStops(card, blow), IsKept: IsKnown(answer, blow));

    /// <summary>Whether the player needs no help. The red hands show who does it, unless others do it as well.</summary>
    private bool IsKnown(BlowAnswer answer, Ability blow) =>
        answer == BlowAnswer.Stop && GreatBlows.AnswerTo(blow) != BlowAnswer.Strike && _practiceService.KnowsRings;

    /// <summary>What only heals foes looks like healing, and not like an alarm.</summary>
    private static BlowAnswer LookOf(BlowAnswer answer, Ability blow) => GreatBlows.OnlyHeals(blow) ? BlowAnswer.Heal : answer;

    /// <summary>A great blow, and what each card does about it.</summary>
    /// <param name="IsOpen">Somebody still has to answer it.</param>
    private sealed record Danger(Ability Blow, bool IsOpen, BlowAnswer?[] Answers);
}
