using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock, and the one that has to be answered next says what to do. Players who have yet to learn it also see
// which cards do that, and their keys; the best burst. Nothing is decided here.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly PracticeService _practiceService = null!;

    private float _nextLook;
    private int _decisions;
    private bool _answersAreShown;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0 && _decisions == _blowAnswerService.Decisions) return;
        (_nextLook, _decisions) = (BetweenLooks, _blowAnswerService.Decisions);
        ShowCalled();
        ShowCalls();
        ShowNeed();
        bool isAsked = GreatBlows.IsAnyWoundUp(_combatService);
        ShowOpening(isAsked ? null : FindOpenFoe());
        ShowBurst(isAsked);
        if (isAsked || _answersAreShown) ShowAnswers();
        ShowMarks();
        foreach (var panel in _spawnedViewModels)
            panel.ShowThreat(panel.Ability?.AbilitySource.Stats is { } hero ? _blowAnswerService.FindLoss(hero) : 0);
        _answersAreShown = isAsked;
    }

    /// <summary>What a foe asks for. A blow that healing answers can be stopped like any other.</summary>
    internal static string SignFor(BlowAnswer answer) => answer == BlowAnswer.Heal ? "Stop or heal!" : WordFor(answer);

    /// <summary>Whom it is about, too, where the floor does not show it.</summary>
    private static string SignFor(Danger danger) =>
        danger is { Call: BlowAnswer.Heal, Blow.AimedAt: { IsDead: false } hero } ? $"Stop or heal {hero.Name}!" : SignFor(danger.Call);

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

    /// <summary>
    /// While a foe asks for something, exactly those cards wear a mark that do it. Between that a hand shows who stops great blows as a rule, so that players
    /// can plan for the next one.
    /// </summary>
    private void ShowMarks()
    {
        bool isAsked = _spawnedViewModels.Exists(static panel => panel.Has(CardTopic.Opening)) || _blowAnswerService.Dangers.Any(static danger => danger.IsOpen);
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var mark = FindMark(i, isAsked);
            _spawnedViewModels[i].ShowMark(mark);
            _spawnedViewModels[i].ShowCover(isAsked || mark != CardMark.None ? null : FindCover(_spawnedViewModels[i]));
        }
    }

    private CardMark FindMark(int card, bool isAsked)
    {
        var panel = _spawnedViewModels[card];
        if (_blowAnswerService.FindUse(card) is { } use) return use == BlowAnswer.Strike ? CardMark.Breaks : CardMark.Stops;
        if (panel.Has(CardTopic.Burst)) return CardMark.None; // its own sign is larger
        if (panel.Has(CardTopic.Opening)) return CardMark.Strikes;
        if (panel.Ability is not { AbilitySource.Stats.IsDead: false } ability || !GreatBlows.Stuns(ability)) return CardMark.None;
        return IsSeenThrough(ability) ? CardMark.SeenThrough : isAsked ? CardMark.None : CardMark.Stopper;
    }

    private bool IsSeenThrough(Ability card)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && GreatBlows.WarinessOf(foe) is { KnowsTrick: true } wary && wary.HasSeenThrough(card)) return true;
        return false;
    }

    private void ShowAnswers()
    {
        var urgent = _blowAnswerService.MostUrgent;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            bool isTrap = _blowAnswerService.IsTrap(i);
            var named = _blowAnswerService.FindNamed(i);
            panel.Say(CardTopic.Trap, isTrap ? new(WordFor(BlowAnswer.Wait), CardLook.Wait) : null);
            panel.Say(CardTopic.Blow, named?.Answers[i] is { } does
                ? WordAbout(named.Blow, does, panel.Ability!, isBest: named == urgent && _blowAnswerService.IsBest(i)) : null); // one thing at a time bursts
        }
        var potions = ShowHealingPotions(urgent);
        for (int i = 0; i < _stopSigns.Length; i++)
            ShowSign(_stopSigns[i], i < _blowAnswerService.Dangers.Count ? _blowAnswerService.Dangers[i] : null, potions);
        foreach (var danger in _blowAnswerService.Dangers)
            foreach (var module in danger.Blow.OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = danger != urgent;
    }

    /// <summary>A potion heals too. It is asked for only where no card helps, since there are few.</summary>
    /// <returns>The keys of those that are asked for.</returns>
    private List<string> ShowHealingPotions(Danger? urgent)
    {
        List<string> keys = [];
        for (int i = 0; i < _spawnedPotionButtons.Count; i++)
        {
            var button = _spawnedPotionButtons[i];
            bool heals = urgent is { IsOpen: true, IsAnswerable: false } && BlowAnswerService.CanDrink(button.Ability, urgent.Blow);
            button.ShowHealing(heals ? WordFor(BlowAnswer.Heal) : null);
            if (heals) keys.AddRange(KeyOfPotion(i));
        }
        return keys;
    }

    /// <param name="potions">The keys of potions that answer the most urgent one.</param>
    private void ShowSign(StopSign sign, Danger? danger, List<string> potions)
    {
        // What is as good as stopped, or will hit nobody, has no clock: it would only ask for something.
        if (danger is not { IsOpen: true, Blow: var blow })
        {
            sign.Show(who: null);
            return;
        }
        List<string> keys = [.. danger.EndedBy.SelectMany(KeyOf)];
        string? word = null;
        if (danger == _blowAnswerService.MostUrgent)
        {
            if (keys.Count == 0) keys = potions;
            bool isLost = danger.Call != BlowAnswer.Wait && !danger.HasHope;
            if (isLost && _relief is { } relief) (word, keys) = relief;
            else if (!isLost || danger.Call != BlowAnswer.Stop) word = SignFor(danger); // where nothing helps the clock tells enough
        }
        // Each clock turns yellow that a card can stop, also while the player is asked about another. Not for a trick that its maker knows.
        bool canPay = danger.Answers.Index().Any(card => card.Item == BlowAnswer.Stop && !GreatBlows.OnlyJustStops(_spawnedViewModels[card.Index].Ability!, blow));
        sign.Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, word, keys, GroundOf(danger), canPay ? GreatBlows.LastPart : 0);
    }

    private List<string> KeyOf(int card) => KeyOf(card, _abilityKeyBindings);

    private List<string> KeyOfPotion(int potion) => KeyOf(potion, _potionKeyBindings);

    /// <summary>None if it has none.</summary>
    private static List<string> KeyOf(int slot, string[] bindings) => slot < bindings.Length ? [ControlPaths.NameOf(bindings[slot])] : [];

    private static CardWord WordAbout(Ability blow, BlowAnswer answer, Ability card, bool isBest) =>
        new(WordFor(answer), LookOf(LookOf(answer, blow), isBest),
            IsLate: answer == BlowAnswer.Stop && GreatBlows.IsLate(blow) && !GreatBlows.OnlyJustStops(card, blow));

    private static CardLook LookOf(BlowAnswer answer, bool isBest) => answer switch
    {
        BlowAnswer.Heal => CardLook.Heal,
        BlowAnswer.Strike => isBest ? CardLook.Break : CardLook.AlsoBreak,
        _ => isBest ? CardLook.Alarm : CardLook.Also,
    };

    /// <summary>What threatens is red, also where healing helps: green would tell that all is well.</summary>
    private static BlowAnswer GroundOf(Danger danger) => LookOf(danger.Call == BlowAnswer.Heal ? BlowAnswer.Stop : danger.Call, danger.Blow);

    /// <summary>What only heals foes looks like healing, and not like an alarm.</summary>
    private static BlowAnswer LookOf(BlowAnswer answer, Ability blow) => GreatBlows.OnlyHeals(blow) ? BlowAnswer.Heal : answer;
}
