using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Engine.Sound;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>What one hears of a body: its swings, and what it is made of when it is hit.</summary>
public sealed class FighterSounds : Behaviour
{
    /// <summary>The share of all health from which a blow is a heavy one.</summary>
    private const float Heavy = 0.12f;

    /// <summary>The shares from which a light blow and a heavy one are as loud as any.</summary>
    private const float LoudestLight = 0.07f, LoudestHeavy = 0.3f;

    /// <summary>How loud a card hits at least: it is heard among the plain blows, whatever it takes.</summary>
    private const float CardForce = 0.8f;

    /// <summary>Sound with which a hero answers the press of a card at once, long before it strikes.</summary>
    [Authored] private AudioDefinition? _ready;
    [Authored] private AudioDefinition? _swing;
    [Authored] private AudioDefinition? _hit;

    /// <summary>Sound of a heavy hit. Without one all hits sound alike, and only their loudness differs.</summary>
    [Authored] private AudioDefinition? _heavyHit;

    /// <summary>Sound added to a critical hit.</summary>
    [Authored] private AudioDefinition? _critical;
    [Authored] private AudioDefinition? _block;
    [Authored] private AudioDefinition? _dodge;
    [Authored] private AudioDefinition? _heal;
    [Authored] private AudioDefinition? _rescue;
    [Authored] private AudioDefinition? _revive;
    [Authored] private AudioDefinition? _shield;
    [Authored] private AudioDefinition? _shieldBreak;

    /// <summary>Sounds of blows that a shield takes, and of those that bounce off whoever cannot be hurt for now.</summary>
    [Authored] private AudioDefinition? _shieldHit, _shelterHit;

    private Animator? _animator;
    private AudioSource? _hands;
    private float _shieldBefore;

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        _animator?.Happened += Hear;
        if (_swing != null) _hands = MakeSource(_swing);
        if (_ready != null && Object.GetAbove<AbilitySet>() is { } abilities)
            Keep(abilities.AbilityCastSuccess.Where(static ability => ability.Type.IsCard()).Subscribe(_ => Play(_ready)));
        if (Object.GetAbove<BaseStats>() is not { } stats) return;
        Keep(stats.OnHealthChanged.Where(static change => change.Source.PlayHitVFX).Subscribe(Hear));
        Keep(stats.ObserveShield.Subscribe(shield =>
        {
            if (shield > _shieldBefore) Play(_shield);
            else if (shield <= 0 && _shieldBefore > 0) Play(_shieldBreak);
            _shieldBefore = shield;
        }));
    }

    protected override void OnDestroyed()
    {
        _animator?.Happened -= Hear;
    }

    private void Hear(string what)
    {
        if (what == "swing" && _hands != null) _swing!.UpdateSourceAndPlay(_hands);
    }

    private void Hear(HealthChangedEvent change)
    {
        if (change.Dodged || change.Source.Missed) Play(_dodge);
        else if (change.Blocked) Play(_block);
        else if (change.Delta > 0 && change.Source.IsRescue) Play(_rescue);
        else if (change.Delta > 0) Play(change.Source.Resurrect && change.Target.Health <= change.Delta ? _revive : _heal);
        else if (change.Source.Delta < 0 && change.Target.IsSheltered) Play(_shelterHit);
        else if (change.Source.Delta < 0 && change is { Delta: 0, Target.Shield: > 0 }) Play(_shieldHit);
        else if (change.Delta < 0)
        {
            float share = -change.Delta / change.Target.GetMaxHealth();
            bool isLight = _heavyHit != null && !change.Source.Crit && change.CardForce <= 0 && share <= Heavy;
            float force = MathF.Sqrt(MathF.Min(1, share / (isLight ? LoudestLight : LoudestHeavy)));
            if (change.CardForce > 0) force = MathF.Max(CardForce, force);
            (isLight ? _hit : _heavyHit ?? _hit)?.CreateSourceAndPlay(Transform, force: force);
            if (change.Source.Crit) Play(_critical);
        }
    }

    /// <summary>Makes a source of its own for a sound that is played often.</summary>
    private AudioSource MakeSource(AudioDefinition sound)
    {
        var source = Object.Add<AudioSource>();
        sound.SetupSource(source);
        return source;
    }

    private void Play(AudioDefinition? sound) => sound?.CreateSourceAndPlay(Transform);
}
