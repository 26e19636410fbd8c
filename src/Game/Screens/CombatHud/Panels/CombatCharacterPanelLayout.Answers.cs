using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Tutorials;

namespace Talvik.Screens.CombatHud;

// Each card shows what it has to say. Of all foes who wind up a great blow only one speaks: its sign has a clock and says what to do. The cards that
// do it wear its mark. If there are several, each also says what else it does: which one to play is up to the player. Whoever comes next says it in
// small. Nothing is decided here.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    [Authored(Required = true)] private StopSign _stopSign = null!;

    /// <summary>Over whoever asks for something else meanwhile.</summary>
    [Authored(Required = true)] private StopSign _nextSign = null!;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CardAdviceService _cardAdviceService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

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
        ShowHeroSign();
        // Not by what is wound up at this moment: the foe may have fallen since the service looked, and its words would stay.
        bool isAnyDanger = _blowAnswerService.Dangers.Count > 0;
        if (isAnyDanger || _answersAreShown) ShowAnswers();
        _answersAreShown = isAnyDanger;
    }

    /// <summary>Not "Heal!": that is what a foe asks for.</summary>
    internal static string WordForHelp(bool isShield) => isShield ? "Shield!" : "Help!";

    private void ShowLow()
    {
        foreach (var panel in _spawnedViewModels)
            if (panel.Ability?.AbilitySource.Stats is { } hero)
                panel.ShowLow(_blowAnswerService.IsInDanger(hero), _blowAnswerService.IsAlarming(hero));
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
        bool isOpenTold = ShowOpening(_cardAdviceService.OpenFoe, advice);
        for (int i = 0; i < Math.Min(advice.Count, _spawnedViewModels.Count); i++)
        {
            var (panel, card) = (_spawnedViewModels[i], advice[i]);
            if (card is { Says: CardSays.Strikes, IsGift: false } && !isOpenTold) card = default;
            panel.Show(card);
            if (panel.Ability?.AbilitySource.Stats is not { } hero) continue;
            panel.ShowThreat(_blowAnswerService.FindStake(hero), _blowAnswerService.IsThreatenedLater(hero));
        }
        foreach (var button in _spawnedPotionButtons)
            button.ShowRescue(_cardAdviceService.IsPotionNeeded && button.Ability is { } potion && potion.CanCast(target: null)
                && _cardAdviceService.WouldHeal(potion) is { } heals ? WordForHelp(isShield: !heals) : null);
    }

    private void ShowAnswers()
    {
        var urgent = _blowAnswerService.MostUrgent;
        ShowHealingPotions(urgent);
        if (_nextSign.Enabled && _nextSign.Who == urgent?.Blow.AbilitySource.Stats) _stopSign.ChangeSidesWith(_nextSign);
        ShowSign(urgent);
        var next = _blowAnswerService.Next;
        _nextSign.Show(next?.Blow.AbilitySource.Stats, next?.TimeLeft ?? 0, next != null ? GreatBlows.WordFor(next.Call) : "", next?.Call ?? default);
        foreach (var danger in _blowAnswerService.Dangers)
            foreach (var module in danger.Blow.OnChannelModules)
                (module as AbilityVisualEffectModule)?.IsQuiet = danger != urgent && !danger.IsLost;
    }

    /// <summary>A potion heals too. It is asked for while no card does, unless one comes back before anybody could read that.</summary>
    private void ShowHealingPotions(Danger? urgent)
    {
        foreach (var button in _spawnedPotionButtons)
        {
            bool heals = urgent is { IsOpen: true, IsAnswerable: false }
                && !_blowAnswerService.HasCardFor(urgent.Blow, within: BlowAnswerService.Readable)
                && _blowAnswerService.CanDrink(button.Ability, urgent.Blow);
            button.ShowHealing(heals ? GreatBlows.WordFor(BlowAnswer.Heal) : null);
        }
    }

    private void ShowSign(Danger? danger)
    {
        _stopSign.ShowFace(danger is { Call: BlowAnswer.Heal } ? GreatBlows.FindPrey(danger.Blow) : null);
        if (danger is not { Blow: var blow } || (danger.IsLost && !danger.IsAnyLacking))
        {
            _stopSign.Show(who: null);
            return;
        }
        if (Offer.Of(blow) is { } gift)
        {
            _stopSign.Show(blow.AbilitySource.Stats, danger.TimeLeft, gift.Call, isGift: true);
            return;
        }
        bool isTold = !_ftueService.IsBeforeLateStop;
        _stopSign.Show(blow.AbilitySource.Stats, danger.TimeLeft, GreatBlows.WordFor(danger.Call), danger.Call,
            isTold && danger.PaysLate ? GreatBlows.LastPart : 0,
            isTold && danger.PaysAtAll && GreatBlows.PaysEarly(_partyService.LocalPlayerPartyValue),
            isMarked: danger.Call != BlowAnswer.Wait);
    }
}
