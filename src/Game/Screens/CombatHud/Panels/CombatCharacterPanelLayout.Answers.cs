using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock, and the one that has to be answered next says what to do. The cards that do that wear its mark, and for
// players who have yet to learn it that is larger on the best one. Nothing is decided here.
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
        ShowOpening(isAsked ? null : FindOpenFoe());
        ShowBurst(isAsked);
        if (isAsked || _answersAreShown) ShowAnswers();
        ShowMarks();
        foreach (var panel in _spawnedViewModels)
            panel.ShowThreat(panel.Ability?.AbilitySource.Stats is { } hero ? _blowAnswerService.FindLoss(hero) : 0);
        _answersAreShown = isAsked;
    }

    /// <summary>What a foe asks for, and a card does.</summary>
    internal static string WordFor(BlowAnswer answer) => answer switch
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

    /// <summary>While a foe asks for something, exactly those cards wear a mark that do it. At other times none does, or it would be no signal.</summary>
    private void ShowMarks()
    {
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            panel.ShowMark(FindMark(i), isBest: i == _blowAnswerService.Best);
            panel.ShowSuperchargeCall(panel.Mark != CardMark.None || (panel.Ability is { } card && IsOfUse(card)));
        }
    }

    /// <summary>What strikes foes is of use as long as that hurts anybody. What heals, shields or raises somebody is so only while there is somebody for it.</summary>
    private bool IsOfUse(Ability card) => (card.TargetType & AbilityTargetType.Enemy) != 0 ? !IsInVain(card) : (_partyService.LocalPlayerPartyValue is { } party
        && (IsAnyInNeed(party.Members) || (Rescue.Raises(card) && Array.Exists(party.Members, static hero => hero.Stats.IsDead))));

    /// <summary>It can wait until its foe can be hurt again. What that foe does next tells how.</summary>
    private bool IsInVain(Ability card) => !GreatBlows.IsAnyWoundUp(_combatService) && GreatBlows.IsInVain(card, _combatService);

    private CardMark FindMark(int card)
    {
        var panel = _spawnedViewModels[card];
        if (_blowAnswerService.FindUse(card) is { } use) return use switch
        {
            BlowAnswer.Heal => CardMark.Heals,
            BlowAnswer.Strike => CardMark.Breaks,
            _ => CardMark.Stops,
        };
        if (panel.ReadyAbility is { } ability)
        {
            if (_blowAnswerService.IsSeenThrough(ability)) return CardMark.Known;
            if (IsInVain(ability)) return CardMark.Locked;
        }
        return _strikers.Contains(panel) && WearsFist(panel) ? CardMark.Strikes : CardMark.None;
    }

    private void ShowAnswers()
    {
        var urgent = _blowAnswerService.MostUrgent;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
            _spawnedViewModels[i].Say(CardTopic.Trap, _blowAnswerService.IsTrap(i) ? new(WordFor(BlowAnswer.Wait), CardLook.Wait) : null);
        ShowHealingPotions(urgent);
        for (int i = 0; i < _stopSigns.Length; i++)
            ShowSign(_stopSigns[i], i < _blowAnswerService.Dangers.Count ? _blowAnswerService.Dangers[i] : null);
        foreach (var danger in _blowAnswerService.Dangers)
            foreach (var module in danger.Blow.OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = danger != urgent && !IsLost(danger);
    }

    /// <summary>A potion heals too. It is asked for only where no card helps, since there are few.</summary>
    private void ShowHealingPotions(Danger? urgent)
    {
        foreach (var button in _spawnedPotionButtons)
        {
            bool heals = urgent is { IsOpen: true, IsAnswerable: false } && _blowAnswerService.CanDrink(button.Ability, urgent.Blow);
            button.ShowHealing(heals ? WordFor(BlowAnswer.Heal) : null);
        }
    }

    /// <summary>Whether it will land whatever the player presses. Then its sign asks for nothing, but is as large as any: nobody is to be hit unawares.</summary>
    private static bool IsLost(Danger danger) => danger.IsOpen && danger.Call != BlowAnswer.Wait && !danger.HasHope;

    private void ShowSign(StopSign sign, Danger? danger)
    {
        // What is as good as stopped, or will hit nobody, has no clock: it would only ask for something.
        if (danger is not { IsOpen: true, Blow: var blow })
        {
            sign.Show(who: null);
            return;
        }
        bool isAsked = danger == _blowAnswerService.MostUrgent;
        string? word = IsLost(danger) ? (isAsked ? _relief : null) ?? ""
            : !isAsked ? null
            : danger is { Call: BlowAnswer.Heal, Blow.AimedAt: { IsDead: false } hero } ? $"Heal {hero.Name}!"
            : WordFor(danger.Call);
        // Each clock turns yellow that a card can stop, also while the player is asked about another. Not for a trick that its maker knows.
        bool canPay = danger.Answers.Index().Any(card => card.Item == BlowAnswer.Stop && !GreatBlows.OnlyJustStops(_spawnedViewModels[card.Index].Ability!, blow));
        sign.Show(blow.AbilitySource.Stats, blow.RemainingCharge / blow.CastTime, word, danger.Call, canPay ? GreatBlows.LastPart : 0, isMarked: danger.IsAnswerable);
    }
}
