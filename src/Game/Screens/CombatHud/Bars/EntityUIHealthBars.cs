using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Gives everybody who fights a bar over their head, except bosses, whose bar is larger and elsewhere. It is a slender line, which heroes
/// in full health do without, and whole only on those who matter now: heroes in trouble, and whichever foe strikes next or is fought most. Small
/// foes, who have no great blow, never matter so much: their bars would lie on each other.
/// </summary>
public sealed class EntityUIHealthBars : Behaviour
{
    [Authored(Required = true)] private EntityHealthBar _healthBarTemplate = null!;
    [Authored(Required = true)] private SceneObject _healthBarParent = null!;

    /// <summary>Seconds after which unused bars are destroyed.</summary>
    [Authored] private float _poolCleanupDelay = 15;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin = 110;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject("boss")] private readonly EntityTag _bossEntityTag = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private readonly Dictionary<BaseStats, HeadSign> _assignedHealthBars = [];
    private readonly List<HeadSign> _seen = [];
    private readonly List<BaseStats> _gone = [];
    private InjectAwareObjectPool<EntityHealthBar> _healthBarPool = null!;
    private BaseStats? _mainTarget;

    /// <summary>The squad goes to the door that was chosen. Bars would float on the wall behind which it disappears.</summary>
    private bool IsLeaving => _navigationService.ActivePartyNode is { NodeType: PartyNodeType.End };

    /// <summary>Whether this foe is more of a thing, such as a heap of snow on somebody's head.</summary>
    public static bool IsBarless(BaseStats foe) => EnemyConfig.Of(foe) is { IsBarless: true };

    protected override void OnStarted()
    {
        _healthBarPool = new InjectAwareObjectPool<EntityHealthBar>(Container, _healthBarTemplate, _healthBarParent);
        Keep(_healthBarPool.StartShrinkTimer(TimeSpan.FromSeconds(_poolCleanupDelay), keepRatio: 0, minimum: 0));
        Keep(_characterService.ObserveSpawnedCharacters()
            .CombineLatest(_combatService.ObserveActiveEnemies, static (characters, enemies) => (characters, enemies))
            .Subscribe(now => Assign(now.characters, now.enemies)));
        Keep(_combatService.ObserveMainTarget.Subscribe(target => _mainTarget = target != null && GreatBlows.Of(target).Any() ? target : null));
    }

    protected override void OnPlacing()
    {
        if (_cameraService.MainCamera is not { } camera) return;
        bool isFight = _encounterService.InEvent, isFork = _navigationService.IsChoosing;
        var blow = _blowAnswerService.MostUrgent?.Blow ?? GreatBlows.FindNext(_combatService); // the one whose sign speaks
        var next = blow ?? GreatBlows.FindForetold(_combatService);
        _seen.Clear();
        foreach (var (stats, sign) in _assignedHealthBars)
        {
            if (stats.IsDestroyed || sign.Bar.IsDestroyed)
            {
                _gone.Add(stats);
                continue;
            }
            var bar = sign.Bar;
            bar.IsWhole = stats.IsPlayer()
                ? bar.IsInTrouble || (isFork && stats.HealthShare < 1) || (blow != null && GreatBlows.Threatens(blow, stats))
                : GreatBlows.FindForetold(stats) != null || stats == (next == null ? _mainTarget : next.AbilitySource.Stats);
            float threat = stats.IsPlayer() ? _blowAnswerService.FindStake(stats) : 0;
            bar.ShowThreat(threat, _blowAnswerService.IsThreatenedLater(stats));
            bool hasFallen = stats.IsDead && !stats.IsPlayer();
            if (hasFallen && (sign.Rest -= GameTime.RealDelta) <= 0) _gone.Add(stats);
            bool isShown = hasFallen || isFight ? bar.IsWhole || !stats.IsPlayer() || stats.HealthShare < 1 || threat > 0 : bar.IsWhole && !IsLeaving;
            var place = isShown ? ScreenAnchor.Find(camera.View, stats.HealthBarPosition.Position, _topMargin) : null;
            bar.Object.Active = place != null;
            if (place is not { } seen || (stats.IsDead && !hasFallen)) continue; // the bar of a dead hero is empty
            sign.Place = seen;
            sign.StepsBack = blow != null;
            bool isSigned = blow != null || GreatBlows.FindOpening(stats) != null; // then a sign stands in their place
            bar.ShowsIcons = sign.HasIcons = !isSigned && !stats.IsPlayer() && bar.HasIcons;
            _seen.Add(sign);
        }
        HeadSign.Spread(_seen, highest: GameScreen.Height - _topMargin * GameScreen.Scale);
        PutAway();
    }

    protected override void OnDestroyed() => _healthBarPool?.Dispose();

    private void Assign(List<Character> characters, BaseStats[] enemies)
    {
        _gone.AddRange(_assignedHealthBars.Keys
            .Where(stats => Array.IndexOf(enemies, stats) < 0 && !characters.Exists(character => character.Stats == stats) && !IsEmptying(stats)));
        PutAway();

        foreach (var character in characters)
            if (TryAdd(character.Stats) is { } bar) bar.Object.Get<EntitySuperchargeBar>()?.Configure(character.AbilitySet);
        foreach (var enemy in enemies)
            if (!enemy.HasEntityTag(_bossEntityTag) && !IsBarless(enemy)) TryAdd(enemy);
    }

    /// <summary>Players see where the health of a foe has gone that falls.</summary>
    private bool IsEmptying(BaseStats stats) =>
        stats is { IsDestroyed: false, IsDead: true } && _assignedHealthBars[stats] is { Bar.EmptiesInSight: true, Rest: > 0 };

    private void PutAway()
    {
        foreach (var stats in _gone)
            if (_assignedHealthBars.Remove(stats, out var sign) && sign.Bar.Exists()) _healthBarPool.Return(sign.Bar);
        _gone.Clear();
    }

    /// <returns>The new bar; none if the fighter has one already.</returns>
    private EntityHealthBar? TryAdd(BaseStats stats)
    {
        if (_assignedHealthBars.ContainsKey(stats)) return null;
        var bar = _healthBarPool.Rent();
        bar.EmptiesInSight = !stats.IsPlayer();
        bar.Configure(stats);
        _assignedHealthBars.Add(stats, new HeadSign(bar));
        return bar;
    }
}
