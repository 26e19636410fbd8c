using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells over a foe what was wrong with a press, or what got through or was lost, together with what that costs, for as long as it takes to read it:
/// players still look where the sign stood that they have missed.
/// </summary>
public sealed class MistakeBanner : CastBanner
{
    /// <summary>Seconds within which whatever great the foe does to the squad is the price.</summary>
    private const float Aftermath = 1.5f;

    /// <summary>Seconds after which it makes room for another foe who asks for something.</summary>
    private const float Readable = 1;

    private const string TooLate = "Too late!", NoMana = "No mana!";

    [Authored(Required = true)] private StopSign _sign = null!;
    [Authored(Required = true)] private Label _cost = null!;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats? _foe;
    private string _word = "";
    private double _since;
    private float _lost;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObserveProvoked(_combatService).Subscribe(blow => Tell(blow.AbilitySource.Stats, "Too soon!")));
        Keep(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.ObserveLate)
            .Merge(GreatBlows.ObserveLanded(_combatService).Where(IsAlmostStopped)).Subscribe(blow => TellLate(blow.AbilitySource.Stats)));
        Keep(_combatService.OnSeenThrough.Subscribe(foe => Tell(foe, $"{foe.Name} knows that one!")));
        Keep(Offer.ObserveLost(_combatService).Where(static gift => gift.Lost != "")
            .Subscribe(gift => Tell(gift.Object.GetAbove<BaseStats>(), gift.Lost)));
        Keep(_combatService.OnHealthChanged.Where(static hit => hit is { Delta: < 0, Source.IsUnannounced: false } && hit.Target.IsPlayer())
            .Subscribe(Count));
        Keep(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.AbilitySet.AbilityCastSuccess)
            .Where(card => _lost > 0 && _word == TooLate && card.Type.IsCard() && GreatBlows.IsOfHealer(card))
            .Subscribe(_ => ShowWord(_sign.Who, ""))); // it is not too late for that
        Keep(_bossFallService.ObserveFalling.Where(static boss => boss != null).Subscribe(_ => Hide()));
    }

    protected override void OnFrame()
    {
        if (GameTime.Seconds - _since > Readable && _blowAnswerService is { IsAsking: true, MostUrgent: { } next }
            && next.Blow.AbilitySource.Stats != _foe) Hide();
    }

    private void Count(HealthChangedEvent hit)
    {
        if (!IsAftermathOf(hit.Source.Maker))
        {
            // What had no sign was no mistake.
            var blow = hit.Source.Ability;
            if (hit.MissForce <= 0 || (blow != null && !GreatBlows.IsAnnounced(blow))) return;
            Tell(hit.Source.Maker, blow != null && GreatBlows.WasTooDear(blow) ? NoMana : TooLate, hit.Target);
        }
        ShowCost(_lost - hit.Delta);
    }

    private bool IsAftermathOf(BaseStats? foe) => foe == _foe && GameTime.Seconds - _since <= Aftermath;

    /// <summary>Whoever presses when it has already landed still reads what that has cost.</summary>
    private void TellLate(BaseStats? foe)
    {
        float lost = IsAftermathOf(foe) ? _lost : 0;
        Tell(foe, TooLate);
        ShowCost(lost);
    }

    /// <param name="target">Over them it stands if the foe is not in the picture.</param>
    private void Tell(BaseStats? foe, string word, BaseStats? target = null)
    {
        (_foe, _since) = (foe, GameTime.Seconds);
        ShowWord(target != null && !IsSeen(foe) ? target : foe, word);
        ShowCost(0);
        Show(inGameTime: true);
    }

    private bool IsSeen(BaseStats? foe) => foe is { IsDead: false } && _cameraService.MainCamera is { } camera
        && ScreenAnchor.Find(camera.View, foe.HealthBarPosition.Position, topMargin: 0) != null;

    private void ShowWord(BaseStats? who, string word)
    {
        _word = word;
        _sign.Show(who, word: word, isMarked: false);
    }

    private void ShowCost(float lost)
    {
        _lost = lost;
        _cost.Text = lost > 0 ? $"-{NumberTexts.Up(lost)}" : "";
    }

    /// <summary>Whether somebody was pressed who has not got there yet. No press goes without an answer.</summary>
    private bool IsAlmostStopped(Ability blow) => !GreatBlows.IsWasted(blow) && blow.AbilitySource.Stats is { } foe
        && _partyService.LocalPlayerPartyValue?.Members.Any(hero => hero.RunsToStop == blow || hero.AbilitySet.Has(card => card.BegunAt > blow.BegunAt
            && card.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress
            && GreatBlows.CanStop(card, foe) && !GreatBlows.IsOfHealer(card))) == true;
}
