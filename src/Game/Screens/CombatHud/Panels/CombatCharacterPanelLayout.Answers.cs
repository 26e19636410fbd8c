using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Controllers;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock, and the one that has to be answered next says what to do. The cards that do that wear
// its mark, and for players who have yet to learn it that is larger on the best one. Nothing is decided here.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CombatService _combatService = null!;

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
        var open = isAsked ? null : FindOpenFoe();
        ShowOpening(open);
        ShowOffer(isAsked || open is { AwaitsCard: true } || IsAskedSoon || _spawnedViewModels.Exists(static panel => panel.Has(CardTopic.Call)));
        // Not by what is wound up at this moment: the foe may have fallen since the service looked, and its words would stay.
        bool isAnyDanger = _blowAnswerService.Dangers.Count > 0;
        if (isAnyDanger || _answersAreShown) ShowAnswers();
        ShowMarks();
        foreach (var panel in _spawnedViewModels)
        {
            var hero = panel.Ability?.AbilitySource.Stats;
            panel.ShowThreat(hero != null ? _blowAnswerService.FindLoss(hero) : 0, hero != null ? _blowAnswerService.FindThreat(hero)?.Call : null);
        }
        _answersAreShown = isAnyDanger;
    }

    /// <summary>What a foe asks for, and a card does.</summary>
    internal static string WordFor(BlowAnswer answer) => answer switch
    {
        BlowAnswer.Heal => "Heal!",
        BlowAnswer.Strike => "Break it!",
        BlowAnswer.Wait => "Wait!",
        _ => "Stop!",
    };

    /// <summary>
    /// Nothing hurts a great boss before it has asked for something, which it does at once. Until then no card has anything to say.
    /// </summary>
    private bool IsAskedSoon => _combatService.IsAnySheltered && !GreatBlows.IsAnyWoundUp(_combatService);

    private void ShowCalled()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party || party.Object.Get<PlayerController>() is not { } controller) return;
        for (int slot = 0; slot < Math.Min(party.Members.Length, _spawnedViewModels.Count); slot++)
            _spawnedViewModels[slot].ShowCalled(controller.IsCalled(slot));
    }

    /// <summary>
    /// While a foe asks for something, exactly those cards wear a mark that do it, or a pale one if all of them recharge. Those that will
    /// be asked for next say "Soon" beside a small one. At other times only those do that strike a foe who stands open: if they say "Soon" too,
    /// players choose between the two. Those say "Not twice!" that the next red ring will not mind. Whatever would hurt nobody is locked, like the
    /// bar of whom it would strike.
    /// </summary>
    private void ShowMarks()
    {
        bool isOnlyMoney = _blowAnswerService.Dangers is [var only] && SmashedLoot.PrizeOf(only.Blow) != null;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var mark = FindMark(i);
            var next = FindForetoldFor(panel);
            if (mark == CardMark.None && next == null && _blowAnswerService.FindLack(i) is { } lack) panel.ShowMark(MarkFor(lack), isPale: true);
            else
            {
                panel.ShowMark(mark, isBest: i == _blowAnswerService.Best, isDouble: mark == CardMark.Strikes && _isOpenWide,
                    soon: next != null && mark is (CardMark.None or CardMark.Strikes) ? MarkFor(GreatBlows.CallOf(next)) : CardMark.None);
            }
            bool isFree = !_blowAnswerService.IsTrap(i) && !_combatService.IsAnySheltered && next == null;
            panel.ShowSuperchargeCall(!isOnlyMoney && panel.Mark is not (CardMark.None or CardMark.Known or CardMark.InVain)
                || (isFree && panel.Ability is { } card && IsOfUse(card)));
        }
    }

    /// <summary>What strikes foes always is. What heals, shields or raises somebody is so only while there is somebody for it.</summary>
    private bool IsOfUse(Ability card) => (card.TargetType & AbilityTargetType.Enemy) != 0
        || (_partyService.LocalPlayerPartyValue is { } party
        && (IsAnyInNeed(party.Members) || (Rescue.Raises(card) && Array.Exists(party.Members, static hero => hero.Stats.IsDead))));

    private CardMark FindMark(int card)
    {
        var panel = _spawnedViewModels[card];
        if (_blowAnswerService.FindUse(card) is { } use) return MarkFor(use);
        if (panel.ReadyAbility is { } ability)
        {
            if (_blowAnswerService.IsSeenThrough(ability)) return CardMark.Known;
            if (GreatBlows.IsInVain(ability, _combatService)) return CardMark.InVain;
        }
        if (_strikers.Contains(panel) && WearsFist(panel)) return CardMark.Strikes;
        return panel.Ability is { } spent && !GreatBlows.IsAnyWoundUp(_combatService) && !_combatService.IsAnySheltered
            && GreatBlows.IsUsedUp(spent, _combatService) ? CardMark.Known : CardMark.None;
    }

    private static CardMark MarkFor(BlowAnswer use) => use switch
    {
        BlowAnswer.Heal => CardMark.Heals,
        BlowAnswer.Strike => CardMark.Breaks,
        _ => CardMark.Stops,
    };

    private void ShowAnswers()
    {
        var urgent = _blowAnswerService.MostUrgent;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
            _spawnedViewModels[i].Say(CardTopic.Trap, _blowAnswerService.IsTrap(i) ? new(WordFor(BlowAnswer.Wait), CardLook.Wait) : null);
        ShowHealingPotions(urgent);
        ShowSigns(_blowAnswerService.Dangers.OrderBy(danger => danger != urgent).ToArray());
        foreach (var danger in _blowAnswerService.Dangers)
            foreach (var module in danger.Blow.OnChannelModules)
                (module as AbilityVisualEffectModule)?.IsQuiet = danger != urgent && !IsLost(danger);
    }

    /// <summary>The first one has the best place, and lies on top. The others make way for it.</summary>
    private void ShowSigns(Danger[] dangers)
    {
        for (int i = 0; i < _stopSigns.Length; i++)
        {
            var danger = dangers.ElementAtOrDefault(i);
            if (danger != null && Array.Find(_stopSigns[i..], sign => sign.Enabled && sign.Who == danger.Blow.AbilitySource.Stats) is { } former
                && former != _stopSigns[i]) _stopSigns[i].TakeOver(former);
            ShowSign(_stopSigns[i], danger);
        }
    }

    /// <summary>A potion heals too. It is asked for only where no card will help in time, since there are few.</summary>
    private void ShowHealingPotions(Danger? urgent)
    {
        foreach (var button in _spawnedPotionButtons)
        {
            bool heals = urgent is { IsOpen: true, IsAnswerable: false } && !_blowAnswerService.HasCardFor(urgent.Blow)
                && _blowAnswerService.CanDrink(button.Ability, urgent.Blow);
            button.ShowHealing(heals ? WordFor(BlowAnswer.Heal) : null);
        }
    }

    /// <summary>Whether it will land whatever the player presses. Then its sign is as large as any: nobody is to be hit unawares.</summary>
    private static bool IsLost(Danger danger) => danger.IsOpen && danger.Call != BlowAnswer.Wait && !danger.HasHope;

    private void ShowSign(StopSign sign, Danger? danger)
    {
        // What is as good as stopped, or will hit nobody, has no clock: it would only ask for something.
        if (danger is not { IsOpen: true, Blow: var blow })
        {
            sign.Show(who: null);
            return;
        }
        bool isAsked = danger == _blowAnswerService.MostUrgent, isLost = IsLost(danger);
        bool asksForDeed = danger.Call != BlowAnswer.Wait;
        bool isSecond = !isAsked && _blowAnswerService.MostUrgent is { } first && GreatBlows.FindPartner(blow) == first.Blow;
        string? word = isLost && !danger.IsAnyLacking ? "" // nobody has a card for it
            : !isAsked && !isLost && !isSecond ? null
            : danger is { Call: BlowAnswer.Heal, Blow.AimedAt: { IsDead: false } hero } ? $"Heal {hero.Name}!"
            : SmashedLoot.PrizeOf(blow) ?? WordFor(danger.Call); // money is an offer, and nobody is to take it for a threat
        // Each clock turns yellow that a card can stop, also while the player is asked about another.
        bool canPay = GreatBlows.PaysLate(blow) && danger.Answers.Contains(BlowAnswer.Stop);
        sign.Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, word, danger.Call, canPay ? GreatBlows.LastPart : 0,
            isMarked: asksForDeed && word != "", isPale: asksForDeed && !danger.HasHelp, isSecond);
    }
}
