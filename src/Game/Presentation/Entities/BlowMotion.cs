using Engine.Content;
using Engine.Figures;
using Engine.Figures.Motion;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Moves a body with each blow, while the fighter's position stays. Whoever strikes lunges at the target; whoever is hit is squashed, tips
/// over and is thrown back, more for a harder blow. As a card hits, or a great blow that nobody has stopped, both stop for a moment: that is its
/// weight. Whoever plays a card ducks first. Heroes also jump when a great blow has been stopped, and foes who never walk hop from one foot to
/// the other with each blow of their own.
/// </summary>
public sealed class BlowMotion : Behaviour
{
    private const float Still = 0.001f;

    /// <summary>Metres up to which an attack is struck by hand, and not thrown.</summary>
    private const float HandRange = 4;

    /// <summary>Metres a second at which the heaviest blow throws the body back.</summary>
    [Authored] private float _push = 11;

    /// <summary>Degrees a second at which it tips the body over.</summary>
    [Authored] private float _tip = 560;

    /// <summary>Speed at which it squashes the body.</summary>
    [Authored] private float _squash = 6;

    /// <summary>The share of max health from which a blow counts as the heaviest.</summary>
    [Authored] private float _heaviest = 0.15f;

    /// <summary>The share of the heaviest blow's speed that the lightest has.</summary>
    [Authored] private float _lightest = 0.2f;

    /// <summary>The same of the lightest card and of the heaviest: so a press is told from the plain blows around it.</summary>
    [Authored] private Vector2 _card = new(1, 2.2f);

    /// <summary>Seconds for which the lightest card and the heaviest stop whoever is hit, and a hero who strikes by hand.</summary>
    [Authored] private Vector2 _stop = new(0.03f, 0.12f);

    /// <summary>Seconds of its motion that are seen before it stops, and how far it trembles meanwhile, in metres.</summary>
    [Authored] private float _jolt = 0.02f, _tremble = 0.05f;

    /// <summary>The same of whoever strikes.</summary>
    [Authored] private float _reach = 0.06f;

    /// <summary>Metres a second at which the heaviest card lifts whom it hits off the floor.</summary>
    [Authored] private float _lift = 7;

    /// <summary>Metres by which two bodies that touch need less room than side by side, and the furthest that one lunges for it.</summary>
    [Authored] private float _touch = 0.4f, _lungeReach = 0.9f;

    /// <summary>Metres of the step that goes with a throw, a shot and all blows of a great foe: it would lunge into those who strike it.</summary>
    [Authored] private float _throwStep = 0.25f;

    /// <summary>Metres that a foe who falls is flung, and the speed at which it leaves the floor.</summary>
    [Authored] private float _fling = 0.5f, _flingRise = 9;

    /// <summary>
    /// Metres a second at which a hero leaves the floor for joy, and the speed at which the body stretches then and when it is healed.
    /// </summary>
    [Authored] private float _jump = 7;
    [Authored] private float _stretch = 5;

    /// <summary>Metres from its position at which a foe stands who hops.</summary>
    [Authored] private float _hop = 0.3f;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private Spring _way = new(320, 20);
    private Animator? _animator;
    private BaseStats _stats = null!;
    private Vector3 _stand;
    private Lunge _lunge;
    private Vector3 _trembling;
    private float _stopped;

    /// <summary>The weight of the heaviest hit for which it stands still at present.</summary>
    private float _thrown;

    public static BlowMotion? Of(BaseStats fighter) =>
        fighter.ComponentCache.GetCachedComponent<BlowMotion>() is { IsDestroyed: false } motion ? motion : null;

    /// <summary>Where players see the fighter stand. What lies on the floor under somebody goes with them as they lunge.</summary>
    public static Vector3 FeetOf(BaseStats fighter)
    {
        var place = fighter.Transform.Position;
        return Of(fighter) is { } motion ? motion.Transform.Position with { Y = place.Y } : place;
    }

    /// <summary>
    /// Throws back a fighter in the middle of their own blow, however little the card took that has stopped it. What that has done already counts.
    /// </summary>
    /// <param name="force">1 throws them as far as the heaviest card.</param>
    public void ThrowBack(float force)
    {
        float weight = WeightOf(force) - _thrown;
        if (weight <= 0) return;
        var back = -_stats.Transform.Forward;
        Throw(back, weight);
        StopWhenHit(back, force);
    }

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        if (Object.GetAbove<BaseStats>() is not { } stats) return;
        _stats = stats;
        stats.ComponentCache.SetComponentValue(this);
        Keep(stats.OnHealthChanged.Where(static change => change.Delta < 0).Subscribe(Feel));
        Keep(stats.OnHealthChanged.Where(static change => change.Delta >= HealthChangedEvent.Felt * change.Target.GetMaxHealth())
            .Subscribe(change => Straighten(change.Source.IsRescue)));
        if (stats.Object.Get<Character>() != null)
            Keep(GreatBlows.ObserveStopped(_combatService).Where(_ => !stats.IsIncapacitated).Subscribe(_ => Jump(_jump)));
        if (stats.ComponentCache.GetCachedComponent<AbilitySet>() is { } abilities) Keep(abilities.AbilityCastSuccess.Subscribe(Follow));
    }

    protected override void OnFrame()
    {
        if (_stopped > 0)
        {
            _stopped -= GameTime.Delta;
            if (GameTime.Delta > 0) _trembling = -_trembling;
            Transform.LocalPosition = _way.Value + _trembling;
            return;
        }
        _thrown = 0;
        _lunge.Advance(GameTime.Delta * (_animator?.Speed ?? 1));
        var goal = _stand + _lunge.Goal;
        _way.Advance(GameTime.Delta, goal);
        NeedsFrames = goal != _stand || Vector3.DistanceSquared(_way.Value, _stand) > Still * Still || GameTime.Delta == 0;
        Transform.LocalPosition = NeedsFrames ? KeepClear(_way.Value with { Y = MathF.Max(0, _way.Value.Y) }) : _stand;
    }

    /// <summary>
    /// Where the body gets on that way without running into others: it bumps into them, and slides past. It keeps more room before and behind
    /// them than beside them, as walkers do: there it would hide them, or they it. Whoever stands closer than that anyway stays there.
    /// </summary>
    private Vector3 KeepClear(Vector3 way)
    {
        if (_stats?.Object.Get<StagePlace>() is not { } stage) return way; // who lives in the college never fights there
        var crowd = GameLoop.Current.Crowd;
        var home = _stats.Transform.Position.ToVector2XZ();
        var place = home + _stats.Transform.DirectionToWorld(way).ToVector2XZ();
        foreach (var hero in _characterService.SpawnedCharacters) KeepClearOf(hero.Stats);
        foreach (var foe in _combatService.ActiveEnemies) KeepClearOf(foe);
        return _stats.Transform.DirectionToLocal((place - home).ToVector3XZ()) with { Y = way.Y };

        void KeepClearOf(BaseStats other)
        {
            if (other == _stats || other.IsDead) return;
            var there = FeetOf(other).ToVector2XZ();
            float room = MathF.Min(stage.RoomBeside(other) - _touch, crowd.Flatten(home - there).Length());
            float apart = crowd.Flatten(place - there).Length();
            if (apart < room) place = there + (place - there) * (room / MathF.Max(apart, Still));
        }
    }

    private void Follow(Ability ability)
    {
        if (_stats.Object.Get<EnemyStationaryController>() is { Enabled: true }) Hop();
        else if (ability.Type == AbilityType.BasicAttack && _stats.Object.Get<TargetTracker>()?.Target is { } target)
        {
            var way = (target.Transform.Position - _stats.Transform.Position).WithY(0);
            bool staysInRing = GreatBlows.IsThreatened(_stats, _combatService); // it would be round nobody
            var place = _stats.Object.Get<StagePlace>();
            float free = way.Length() - (place?.RoomBeside(target) ?? 0) + _touch;
            bool lunges = ability.MaxRange <= HandRange && !staysInRing && place is not { IsGreat: true };
            float step = Math.Clamp(free, 0, lunges ? _lungeReach : _throwStep);
            _lunge.Begin(_stats.Transform.DirectionToLocal(way.SafeNormalise()) * step);
            NeedsFrames = true;
        }
        else if (ability.Type.IsCard()) _animator?.Push(-_stretch);
    }

    private void Hop()
    {
        _stand = new Vector3(_stand.X > 0 ? -_hop : _hop, 0, 0);
        Jump(_jump / 2);
    }

    /// <summary>Whoever was saved comes up on their toes, and hangs there for as long as a card stops whom it hits.</summary>
    private void Straighten(bool isSaved)
    {
        _animator?.Push(_stretch);
        if (!isSaved) return;
        Jump(_jump / 2);
        _way.Advance(_reach, _stand);
        _animator?.Advance(_reach);
        Stop(_stop.Y, trembling: default);
    }

    private void Jump(float speed)
    {
        _animator?.Push(_stretch);
        _way.Push(Vector3.UnitY * speed);
        NeedsFrames = true;
    }

    private void Feel(HealthChangedEvent change)
    {
        float share = -change.Delta / (_stats.GetMaxHealth() * _heaviest);
        float force = MathF.Max(change.CardForce, change.MissForce);
        float weight = force > 0 ? WeightOf(force)
            : change.Source.Crit ? 1 : Math.Clamp(MathF.Sqrt(share), _lightest, 1); // or plain blows could hardly be seen
        _animator?.Push(-_squash * weight);
        if (change.Source.Entity is not { IsDestroyed: false } attacker || attacker == _stats) return;
        var away = (_stats.Transform.Position - attacker.Transform.Position).WithY(0).SafeNormalise();
        Throw(away, weight);
        if (_stats.IsDead && EnemyConfig.Of(_stats) is { LeadsFight: false }) Fling(_stats.Transform.DirectionToLocal(away));
        if (force <= 0) return;
        _thrown = MathF.Max(_thrown, weight);
        float stop = StopWhenHit(away, force);
        if (Vector3.Distance(attacker.Transform.Position, _stats.Transform.Position) < HandRange) Of(attacker)?.StopAtBlow(stop);
    }

    private float WeightOf(float force) => _card.X + (_card.Y - _card.X) * force;

    private void Throw(Vector3 away, float weight)
    {
        _animator?.Tip(Transform.DirectionToLocal(away) * _tip * weight);
        _way.Push(_stats.Transform.DirectionToLocal(away) * _push * weight);
        NeedsFrames = true;
    }

    /// <returns>For how many seconds.</returns>
    private float StopWhenHit(Vector3 away, float force)
    {
        var back = _stats.Transform.DirectionToLocal(away);
        _way.Push(Vector3.UnitY * _lift * force * force);
        _way.Advance(_jolt, _stand);
        _animator?.Advance(_jolt);
        float stop = _stop.X + (_stop.Y - _stop.X) * force;
        Stop(stop, _tremble * force * new Vector3(back.Z, 0, -back.X));
        return stop;
    }

    /// <summary>In the pose in which it strikes, which the body would reach a moment later.</summary>
    private void StopAtBlow(float seconds)
    {
        if (_stopped <= 0) _animator?.Advance(_reach); // once, however many it hits
        Stop(seconds, trembling: default);
    }

    private void Stop(float seconds, Vector3 trembling)
    {
        _animator?.Hold(seconds);
        (_stopped, _trembling) = (MathF.Max(_stopped, seconds), trembling);
        NeedsFrames = true;
    }

    private void Fling(Vector3 way)
    {
        _stand = way * _fling;
        _way.Push(Vector3.UnitY * _flingRise);
    }
}
