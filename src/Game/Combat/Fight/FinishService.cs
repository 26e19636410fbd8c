using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>
/// Knows which card would surely fell a foe if it were pressed now. Such a press goes for that very foe. Only between great blows, and
/// while nobody stands open: then there is something better to strike.
/// </summary>
public sealed class FinishService : IDisposable
{
    private const float BetweenLooks = 0.1f;

    /// <summary>The share of health below which the next plain hits do it as well, but for bosses, who have much of it.</summary>
    private const float Sliver = 0.1f;

    /// <summary>The part of a card's reach within which a foe has to stand at first. It moves before anybody has pressed.</summary>
    private const float Near = 0.9f;

    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly IDisposable _subscription;
    private readonly List<BaseStats> _foes = [];
    private float _nextLook;

    public FinishService(CombatService combatService, IPartyService partyService)
    {
        (_combatService, _partyService) = (combatService, partyService);
        _subscription = Observable.EveryUpdate().Subscribe(_ => Update());
    }

    /// <summary>Whose card does it.</summary>
    public Character? By { get; private set; }

    /// <summary>Those who would fall together, the one at whom it is aimed first.</summary>
    public IReadOnlyList<BaseStats> Foes => _foes;

    public void Dispose() => _subscription.Dispose();

    /// <summary>It uses no memory before some foe is weak enough.</summary>
    private void Update()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0 && (By == null || By.ReadyCard != null)) return;
        _nextLook = BetweenLooks;
        var (former, foe) = (By, _foes.Count > 0 ? _foes[0] : null);
        By?.FoeToFinish = null;
        By = null;
        _foes.Clear();
        if (_combatService.ActiveEnemies.Length == 0 || GreatBlows.IsAnyWoundUp(_combatService) || GreatBlows.IsAnyOpen(_combatService)) return;
        if (former != null && foe != null) Consider(former, foe, isKnown: true);
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            foreach (var other in _combatService.ActiveEnemies) Consider(hero, other, isKnown: false);
        By?.FoeToFinish = _foes[0];
    }

    /// <summary>
    /// What is known stays for as long as it is true and no other press fells more. Neither a healer's card nor a supercharge is spent on a single
    /// foe.
    /// </summary>
    private void Consider(Character hero, BaseStats foe, bool isKnown)
    {
        if (hero.ReadyCard is not { } card || !Finish.Fells(card, foe) || (!isKnown && !IsWorthwhile(card, foe))) return;
        var fallen = Finish.FindFallen(card, foe, _combatService);
        bool isDear = card.Type == AbilityType.SuperchargeAbility || hero.Config.Role == CharacterRole.Healer;
        if (fallen.Count <= Math.Max(_foes.Count, isDear ? 1 : 0)) return;
        _foes.Clear();
        _foes.AddRange(fallen);
        By = hero;
    }

    /// <summary>What lies on a friend is cleared away without a card.</summary>
    private bool IsWorthwhile(Ability card, BaseStats foe) => (foe.HealthShare > Sliver || EnemyConfig.Of(foe) is { LeadsFight: true })
        && _partyService.LocalPlayerPartyValue?.Members.Any(hero => hero.Load == foe) != true
        && Vector3.Distance(card.AbilitySource.AbilitySetTransform.Position, foe.Transform.Position) < Near * card.MaxRange;
}
