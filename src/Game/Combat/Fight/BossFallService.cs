using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Common.Streams;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Fight;

/// <summary>
/// The fall of a boss decides its fight: whoever helped it gives up in the same moment. The game then slows down, with nothing else in sight,
/// until the boss has said its last words and lies there.
/// </summary>
public sealed class BossFallService : IDisposable
{
    /// <summary>
    /// Factors on the game's speed: from the last blow until the boss lies there, and for whoever is in a hurry and has seen that before.
    /// </summary>
    private const float FallPace = 0.55f, HurriedPace = 0.9f;

    /// <summary>Real seconds for which a boss that lies there is still looked at.</summary>
    private const float Rest = 1.5f;

    private readonly CombatService _combatService;
    private readonly DialogueService _dialogueService;
    private readonly EncounterService _encounterService;
    private readonly IPartyService _partyService;
    private readonly TimeService _timeService;
    private readonly UIService _uiService;
    private readonly SettingsService _settingsService;
    private readonly CurrentValue<BaseStats?> _falling = new(null);
    private readonly CancellationTokenSource _gameEnded = new();
    private readonly IDisposable _subscription;
    private bool _isSkipped;

    public BossFallService(CombatService combatService, DialogueService dialogueService, EncounterService encounterService,
        IPartyService partyService, TimeService timeService, UIService uiService, SettingsService settingsService)
    {
        (_combatService, _dialogueService, _encounterService, _partyService) = (combatService, dialogueService, encounterService, partyService);
        (_timeService, _uiService, _settingsService) = (timeService, uiService, settingsService);
        _subscription = combatService.ObserveAllEnemies.Select(static foes => foes.Where(IsBoss).MaxBy(IsGreat)).DistinctUntilChanged()
            .Select(static boss => boss?.ObserveIsDead().Where(static isDead => isDead).Select(_ => boss) ?? Observable.Empty<BaseStats>()).Switch()
            .Subscribe(boss => Fall(boss).Detach());
    }

    /// <summary>The boss for whom the game slows down.</summary>
    public Observable<BaseStats?> ObserveFalling => _falling;
    public bool IsFalling => _falling.Value != null;

    /// <summary>Tells what has felled it a moment later: it falls in the middle of the blow.</summary>
    public Observable<LastWord> ObserveLastWord => _falling.Select(static boss => boss?.OnHealthChanged.Take(1)
        ?? Observable.Empty<HealthChangedEvent>()).Switch().Select(FindLastWord);

    /// <summary>The player has seen enough.</summary>
    public void Skip() => _isSkipped = true;

    public void Dispose()
    {
        _subscription.Dispose();
        ThreadingUtils.CancelAndDispose(_gameEnded);
    }

    private static bool IsBoss(BaseStats foe) => EnemyConfig.Of(foe) is { LeadsFight: true };

    private static bool IsGreat(BaseStats boss) => EnemyConfig.Of(boss) is { IsBoss: true };

    private async Task Fall(BaseStats boss)
    {
        _combatService.HaveHelpersGiveUp(boss);
        // The run is lost all the same.
        if (Array.TrueForAll(_partyService.LocalPlayerPartyValue?.Members ?? [], static hero => hero.Stats.IsDead)) return;
        _combatService.ClearShowTime();
        _isSkipped = false;
        _uiService.SetHudVisibility(HudElement.None);
        bool isHurried = _settingsService.IsHurried;
        SetPace(isHurried ? HurriedPace : FallPace);
        _falling.Value = boss;
        try
        {
            BaseStats? winner = null;
            using (boss.OnHealthChanged.Take(1).Subscribe(blow => winner = blow.Source.Entity))
                await Wait.EndOfFrame(_gameEnded.Token); // what it did in its last moment appears only now
            ClearAway(winner);
            await Wait.Until(() => _isSkipped || _encounterService.IsEventComplete || boss.IsDestroyed, _gameEnded.Token);
            SetPace(HurriedPace);
            if (!isHurried && !_isSkipped) await Look(boss);
        }
        finally
        {
            _timeService.TimeScaleFactor.RemoveFactor(this, this);
            _falling.Value = null;
            _uiService.SetHudVisibility(HudElement.All);
        }
    }

    /// <summary>
    /// A boss who kneels falls to the next card, even if that only pours tea, and a plain blow or a faster card comes first. Any other plain blow is
    /// no triumph, and nobody knows any more who made it dizzy or wet.
    /// </summary>
    private LastWord FindLastWord(HealthChangedEvent blow)
    {
        double knelt = blow.Target.AwaitsCardSince;
        var first = _partyService.LocalPlayerPartyValue?.Members.SelectMany(static hero => CardsOf(hero.AbilitySet))
            .Where(card => card.BegunAt > knelt).MinBy(static card => card.BegunAt);
        if (double.IsFinite(knelt) && first != null) return new LastWord(blow, first.AbilitySource.Stats, first);
        var hero = blow.Source is { ComesByItself: false, StatusEffect: null } ? blow.Source.Entity : null;
        return new LastWord(blow, hero, hero?.ComponentCache.GetCachedComponent<AbilitySet>() is { } abilities
            ? CardsOf(abilities).MaxBy(static card => card.BegunAt) : null);
    }

    private static IEnumerable<Ability> CardsOf(AbilitySet hero) => hero.Abilities.Where(static ability => ability.Type.IsCard());

    /// <summary>Its last words leave as soon as somebody else speaks.</summary>
    private async Task Look(BaseStats boss)
    {
        double end = GameTime.RealSeconds + Rest;
        await Wait.Until(() => _isSkipped || _dialogueService.IsTalking || boss.IsDestroyed || GameTime.RealSeconds >= end, _gameEnded.Token);
    }

    private void SetPace(float pace) => _timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, pace));

    /// <summary>
    /// Rings, storms and whatever else foes have thrown or left lying, and plain shots: heroes no longer stand where those came from. Whom the squad
    /// has called stands before the fight, and would hide the fall.
    /// </summary>
    private void ClearAway(BaseStats? winner)
    {
        foreach (var summon in _combatService.Summons.ToArray())
            if (summon.IsOfSquad && summon.Stats != winner) summon.Object.Destroy();
        foreach (var effect in GameLoop.Current.Scenes.FindAll<AbilityVisualEffect>())
            if (effect.AbilitySource?.Stats is { } maker
                && (!maker.IsPlayer() || (effect is AbilityVisualEffectProjectile && effect.Ability?.Type.IsCard() == false)))
                effect.Object.Destroy();
    }
}
