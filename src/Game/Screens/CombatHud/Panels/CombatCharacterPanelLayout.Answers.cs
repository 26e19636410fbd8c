using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Each card shows what it has to say. While a foe winds up a great blow it wears a clock, and the one that has to be answered next says what to do.
// All others are small and grey until it is their turn. The cards that do it wear its mark, and for players who have yet to learn that it is larger
// on the best one. Nothing is decided here.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CardAdviceService _cardAdviceService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    [Inject] private readonly FinishService _finishService = null!;

    private float _nextLook;
    private int _decisions;
    private bool _answersAreShown;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0 && _decisions == _blowAnswerService.Decisions) return;
        (_nextLook, _decisions) = (BetweenLooks, _blowAnswerService.Decisions);
        ShowLow();
        ShowCalled();
        ShowAdvice();
        ShowHeroSigns();
        // Not by what is wound up at this moment: the foe may have fallen since the service looked, and its words would stay.
        bool isAnyDanger = _blowAnswerService.Dangers.Count > 0;
        if (isAnyDanger || _answersAreShown) ShowAnswers();
        _answersAreShown = isAnyDanger;
    }

    /// <summary>Whether a card shows that it would fell this foe.</summary>
    public bool ShowsEndOf(BaseStats foe) => _spawnedViewModels.Exists(static panel => panel.Advice.IsEnd) && _finishService.Foes.Contains(foe);

    internal static string WordForHelp(bool isShield) => isShield ? "Shield!" : GreatBlows.WordFor(BlowAnswer.Heal);

    private void ShowLow()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        foreach (var panel in _spawnedViewModels)
            if (panel.Ability?.AbilitySource.Stats is { } hero) panel.ShowLow(hero.NeedsHelp, party.IsAlarming(hero));
    }

    private void ShowCalled()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party || party.Object.Get<PlayerController>() is not { } controller) return;
        for (int slot = 0; slot < Math.Min(party.Members.Length, _spawnedViewModels.Count); slot++)
            _spawnedViewModels[slot].ShowCalled(controller.IsCalled(slot));
    }

    private void ShowAdvice()
    {
        var advice = _cardAdviceService.Look();
        bool isDouble = _cardAdviceService.OpenFoe is { AwaitsCard: false } open && GreatBlows.WeaknessOf(open) > 1;
        bool isOpenTold = ShowOpening(_cardAdviceService.OpenFoe, advice);
        for (int i = 0; i < Math.Min(advice.Count, _spawnedViewModels.Count); i++)
        {
            var (panel, card) = (_spawnedViewModels[i], advice[i]);
            if (card.Says == CardSays.Strikes && !isOpenTold) card = default;
            panel.Show(card, isBest: i == _blowAnswerService.Best,
                isDouble: card.Says == CardSays.Strikes && isDouble && panel.Ability?.Type.IsUsualCard() == true);
            if (panel.Ability?.AbilitySource.Stats is not { } hero) continue;
            panel.ShowThreat(_blowAnswerService.FindStake(hero), _blowAnswerService.FindThreat(hero)?.Call,
                _blowAnswerService.FindHindrance(hero)?.EffectIcon);
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(_cardAdviceService.IsPotionNeeded && button.Ability is { } potion && potion.CanCast(target: null)
                && _cardAdviceService.WouldHeal(potion) is { } heals ? WordForHelp(isShield: !heals) : null);
    }

    private void ShowAnswers()
    {
        var urgent = _blowAnswerService.MostUrgent;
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
            button.ShowHealing(heals ? GreatBlows.WordFor(BlowAnswer.Heal) : null);
        }
    }

    /// <summary>Whether it will land whatever the player presses. Then its sign is as large as any: nobody is to be hit unawares.</summary>
    private static bool IsLost(Danger danger) => danger.IsOpen && danger.Call != BlowAnswer.Wait && !danger.HasHope;

    private void ShowSign(StopSign sign, Danger? danger)
    {
        sign.ShowFace(danger is { Call: BlowAnswer.Heal, Blow.AimedAt: { } hurt } ? hurt : null);
        if (danger is not { IsOpen: true, Blow: var blow })
        {
            // What is as good as stopped shows that, and asks for nothing. What will hit nobody has no sign.
            if (danger is { IsAnswered: true }) sign.Show(danger.Blow.AbilitySource.Stats, danger.TimeLeft, answer: danger.Call, isPale: true);
            else sign.Show(who: null);
            return;
        }
        bool isAsked = danger == _blowAnswerService.MostUrgent, isLost = IsLost(danger);
        bool asksForDeed = danger.Call != BlowAnswer.Wait;
        string? word = isLost && !danger.IsAnyLacking ? "" // nobody has a card for it
            : !isAsked && !isLost ? null
            : Offer.Of(blow)?.Name ?? GreatBlows.WordFor(danger.Call);
        // Each clock turns yellow that a card can stop, also while the player is asked about another.
        bool canPay = GreatBlows.PaysLate(blow) && danger.Answers.Contains(BlowAnswer.Stop);
        sign.Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, word, danger.Call, canPay ? GreatBlows.LastPart : 0,
            isMarked: asksForDeed && word != "", isPale: asksForDeed && !danger.HasHelp);
    }
}
