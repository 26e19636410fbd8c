using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells over a foe what was wrong with a press, or that its great blow got through, together with what that costs, for as long as it takes to read
/// it.
/// </summary>
public sealed class MistakeBanner : FoeWordBanner
{
    /// <summary>Seconds within which whatever great the foe does to the squad is the price.</summary>
    private const float Aftermath = 1.5f;

    private const string TooLate = "Too late!";

    /// <summary>Nobody is blamed for what had no sign.</summary>
    private const string NoFault = "Ouch!";

    [Authored(Required = true)] private Label _cost = null!;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats? _foe;
    private double _since;
    private float _lost;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObserveProvoked(_combatService).Subscribe(blow => Tell(blow.AbilitySource.Stats, "Too soon!")));
        Keep(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.ObserveLate)
            .Merge(GreatBlows.ObserveLanded(_combatService).Where(IsAlmostStopped)).Subscribe(blow => Tell(blow.AbilitySource.Stats, TooLate)));
        Keep(_combatService.OnSeenThrough.Subscribe(foe => Tell(foe, "Knows that one!")));
        Keep(_combatService.OnHealthChanged.Where(static hit => hit is { Delta: < 0, Source.IsUnannounced: false } && hit.Target.IsPlayer()).Subscribe(Count));
        Keep(_bossFallService.ObserveFalling.Where(static boss => boss != null).Subscribe(_ => Hide()));
    }

    private void Count(HealthChangedEvent hit)
    {
        if (hit.Source.Maker != _foe || GameTime.Seconds - _since > Aftermath)
        {
            if (hit.MissForce <= 0) return;
            Tell(hit.Source.Maker, hit.Source.Ability is { } blow && !GreatBlows.IsAnnounced(blow) ? NoFault : TooLate);
        }
        ShowCost(_lost - hit.Delta);
    }

    private void Tell(BaseStats? foe, string word)
    {
        (_foe, _since) = (foe, GameTime.Seconds);
        ShowCost(0);
        Show(foe, word);
    }

    private void ShowCost(float lost)
    {
        _lost = lost;
        _cost.Text = lost > 0 ? $"-{NumberTexts.Up(lost)}" : "";
    }

    /// <summary>Whether somebody was pressed who has not got there yet. No press goes without an answer.</summary>
    private bool IsAlmostStopped(Ability blow) => !GreatBlows.IsWasted(blow) && blow.AbilitySource.Stats is { } foe
        && _partyService.LocalPlayerPartyValue?.Members.Any(hero => hero.RunsToStop == blow || hero.AbilitySet.Has(card => card.BegunAt > blow.BegunAt
            && card.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress && GreatBlows.CanStop(card, foe))) == true;
}
