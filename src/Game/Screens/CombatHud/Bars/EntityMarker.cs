/*
 * Paints a ring on the floor under a fighter, hides it when the config or a boss entrance asks for
 * that, and fades it with death, arrival and departure. OnStarted wires this up: the local party
 * yields a mode, and ColourFor merges that with the config and three alphas into one colour, where
 * null means no ring. Portal events and death just move the alphas, mostly through Fade, and the
 * subscription repaints the ring from them. Each late frame puts the ring back at the fighter's
 * feet.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Streams;
using Engine.Values;
using R3;
using Talvik.Allegiance;
using Talvik.Common.Maths;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>A ring round the feet of a fighter, in the colour of their clique.</summary>
public sealed class EntityMarker : Behaviour
{
    [Authored] private FloorMark? _markerCircle;

    /// <summary>The owner's collider, which gives the ring its width.</summary>
    [Authored] private CapsuleCollider? _collider;
    [Authored] private AssignedAllegiance? _allegiance;
    [Authored] private BaseStats? _stats;
    [Authored] private Character? _character;
    [Authored] private TweenParameters _deathFadeTween = new();
    [Authored] private TweenParameters _spawnFadeTween = new();
    [Authored] private SpriteMask _playerSprite = SpriteMask.Ring;
    [Authored] private SpriteMask _enemySprite = SpriteMask.Ring;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    /// <summary>
    /// Factors that ColourFor multiplies. The visibility one starts at 0, so where the config fades
    /// markers on spawn, the ring stays unseen until Arrive raises it.
    /// </summary>
    private readonly CurrentValue<float> _deathAlphaValue = new(1), _visibilityAlphaValue = new(0), _departureAlphaValue = new(1);
    /// <summary>
    /// Shared by the three alphas: a new fade stops the one before, whose alpha then stays where it
    /// had got to.
    /// </summary>
    private Routine? _fade;

    /// <summary>The side of the ring's owner, seen from the player.</summary>
    public enum Modes
    {
        Player = 0,
        Ally = 1,
        Enemy = 2,
    }

    protected override void OnStarted()
    {
        if (_markerCircle == null) return;
        // The authored radius is a factor: 1.5 on a collider of radius 0.4 gives 0.6.
        if (_collider != null) _markerCircle.Radius *= _collider.Radius;
        if (_stats != null)
        {
            _deathAlphaValue.Value = _stats.IsDead ? 0 : 1;
            // The present state has just been set without a fade, so the first value is skipped
            // and only later changes are animated.
            Keep(_stats.ObserveIsDead().Skip(1).Subscribe(dead => Fade(_deathAlphaValue, dead ? 0 : 1, _deathFadeTween)));
            Keep(_stats.ObservableStatValue(Stat.Visibility).Where(static visibility => visibility <= 0)
                .Subscribe(_ => _visibilityAlphaValue.Value = 0));
        }
        Keep(_encounterService.ObservePortalInEvent.Subscribe(_ => Arrive()));
        Keep(_encounterService.ObservePortalOutEvent.Subscribe(_ => Fade(_departureAlphaValue, 0, _spawnFadeTween)));
        var mode = _partyService.LocalPlayerParty.Select(ModeFor).DistinctUntilChanged();
        Keep(mode.Subscribe(now => _markerCircle.Mask = now == Modes.Enemy ? _enemySprite : _playerSprite));
        var configs = _configService.ObserveConfig<CombatUIConfig>();
        Keep(mode.CombineLatest(configs, _deathAlphaValue, _visibilityAlphaValue, _departureAlphaValue, ColourFor)
            .CombineLatest(_bossEntranceService.ObserveOutOfPicture(_stats), static (colour, isOut) => isOut ? null : colour).Subscribe(colour =>
        {
            _markerCircle.Enabled = colour != null;
            _markerCircle.Colour = colour ?? default;
        }));
    }

    /// <summary>Once they have moved: a lunge is so quick that the ring would trail behind.</summary>
    protected override void OnLateFrame()
    {
        if (_stats != null) _markerCircle?.Transform.Position = BlowMotion.FeetOf(_stats);
    }

    private Modes ModeFor(Party? localParty)
    {
        // A fighter without an allegiance lands here too, as long as the player's allegiance is
        // set. Past this line, whoever has no character or belongs to another party is an Ally.
        if (_allegiance?.AllegianceGroup != _partyService.PlayerAllegiance) return Modes.Enemy;
        return _character != null && _character.OwningParty == localParty ? Modes.Player : Modes.Ally;
    }

    private Colour? ColourFor(Modes mode, CombatUIConfig config, float life, float arrival, float departure)
    {
        bool isShown = mode switch
        {
            Modes.Player => config.ShowPlayerMarker,
            Modes.Ally => config.ShowAllyMarker,
            _ => config.ShowEnemyMarker,
        };
        if (!isShown) return null;
        var (onDeath, onSpawn) = mode == Modes.Enemy
            ? (config.FadeEnemyMarkersOnDeath, config.FadeEnemyMarkersOnSpawn)
            : (config.FadeCharacterMarkersOnDeath, config.FadeCharacterMarkersOnSpawn);
        var colour = _stats?.Type?.Colour ?? _noElementColour;
        // An enemy with colour alpha 0.8, life 0.5 and departure 0.5 ends at 0.2 if only the fade
        // on death is switched on. Departure has no switch and counts in every mode.
        return colour.WithA(colour.A * (onDeath ? life : 1) * (onSpawn ? arrival : 1) * departure);
    }

    private void Arrive()
    {
        // Comes before the reset, since a departure fade still running would overwrite the 1 in
        // its next step.
        _fade?.Stop();
        _departureAlphaValue.Value = 1;
        if (!Object.ActiveInScene || _stats?.GetStatValue(Stat.Visibility) == 0) return;
        _visibilityAlphaValue.Value = 0;
        Fade(_visibilityAlphaValue, 1, _spawnFadeTween);
    }

    private void Fade(CurrentValue<float> alpha, float target, TweenParameters motion)
    {
        _fade?.Stop();
        // On an inactive object the alpha jumps straight to its target, so the end state is
        // reached without a routine.
        if (Object.ActiveInScene) _fade = Run(TweenUtils.Tween(motion, alpha.Value, target, now => alpha.Value = now));
        else alpha.Value = target;
    }
}
