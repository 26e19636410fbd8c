using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Colours the floor under a foe who has just wounded a hero by a blow without a sign, and points from there at the hero. It lasts as long as the
/// number over the hero: the eye finds all three together.
/// </summary>
public sealed class Culprit : SpritePainter
{
    /// <summary>Between the marks under fighters and the signs of great blows, which lie on top.</summary>
    private static readonly Vector3 AboveFloor = new(0, 0.08f, 0);

    private const float UsualRadius = 0.7f;

    [Authored] private Colour _colour = new(1, 0.3f, 0.36f);

    /// <summary>Metres: half the width of the pointer, and from the middle of the hero to its tip.</summary>
    [Authored] private float _width = 0.45f, _tip = 0.4f;

    [Authored(Max = 1)] private float _strength = 0.8f;

    /// <summary>Seconds until it has faded.</summary>
    [Authored] private float _time = 0.9f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats? _stats, _hero;
    private CharacterMovement? _movement;
    private float _timeLeft;

    /// <summary>Whom it points at; nobody once it has faded, or while a great blow is wound up: the player has to look there.</summary>
    public BaseStats? Wounded => _timeLeft > 0 && _hero is { IsDestroyed: false } && GreatBlows.FindNext(_combatService) == null ? _hero : null;

    protected override void OnStarted()
    {
        (_stats, _movement) = (Object.Get<BaseStats>(), Object.Get<CharacterMovement>());
        Keep(_combatService.OnHealthChanged.Where(change => change.Source.IsUnannounced && change.Source.Entity == _stats && change.IsWound)
            .Subscribe(change => (_hero, _timeLeft) = (change.Target, _time)));
    }

    protected override void OnFrame() => _timeLeft -= GameTime.Delta;

    protected override void Paint(Sprites sprites, float time)
    {
        if (Wounded is not { } hero) return;
        float strength = _strength * MathF.Min(1, 2 * _timeLeft / _time);
        var (from, to) = (Transform.Position + AboveFloor, hero.Transform.Position + AboveFloor);
        var way = (to - from).WithY(0).SafeNormalise();
        var side = new Vector3(way.Z, 0, -way.X) * _width;
        to -= way * _tip;
        sprites.Mark(from, MathF.Max(UsualRadius, _movement?.Radius ?? 0), SpriteMask.Disc, _colour.Linear, strength, cover: 1);
        sprites.Quad(from - side, from + side, to, to, SpriteMask.Full, _colour.Linear, strength, cover: 1);
    }
}
