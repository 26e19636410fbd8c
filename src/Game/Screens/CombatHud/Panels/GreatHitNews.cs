using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells what a great hit took from a hero, and whose work it was: with six foes about and at double speed nobody sees it. So it does with what one
/// foe takes by plain blows that follow each other.
/// </summary>
public sealed class GreatHitNews : Behaviour
{
    /// <summary>
    /// The share of health that plain blows of one foe take together before they are told, and the seconds between two of them at most.
    /// </summary>
    private const float Worn = 0.12f, Apart = 3;

    /// <summary>Seen while there is something to tell.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Image _portrait = null!;

    /// <summary>The health lost, or that the hero fell to it. An effect, which has no portrait, is named instead.</summary>
    [Authored(Required = true)] private Label _words = null!;

    /// <summary>All else that is told of the hero, which waits meanwhile: nobody reads two lines.</summary>
    [Authored] private CanvasGroup? _otherNews;

    /// <summary>Seconds that a hit and a fall are told.</summary>
    [Authored] private float _hitTime = 2, _fallTime = 10;

    private readonly CompositeDisposable _disposables = [];
    private HealthChangedEvent? _told;

    /// <summary>What the latest plain blows have taken, all of one foe.</summary>
    private (BaseStats? By, float Lost, double At) _worn;
    private float _timeLeft;

    public void Setup(BaseStats hero)
    {
        _disposables.Clear();
        _disposables.Add(hero.OnHealthChanged.Subscribe(Follow));
        _disposables.Add(hero.OnResurrected.Subscribe(_ => _timeLeft = 0));
    }

    /// <summary>Ends what is told: the same hero is threatened again, and nobody is to take the one for the other.</summary>
    public void MakeWay() => _timeLeft = 0;

    protected override void OnCreated() => _root.Active = false;

    protected override void OnFrame()
    {
        _timeLeft -= MathF.Min(GameTime.Delta, GameTime.RealDelta); // a faster game leaves no less time to read, a paused one all of it
        _root.Active = _timeLeft > 0;
        _otherNews?.Alpha = _timeLeft > 0 ? 0 : 1;
        NeedsFrames = _timeLeft > 0;
    }

    protected override void OnDestroyed() => _disposables.Dispose();

    private void Tell(BaseStats? by, string words, float time)
    {
        _portrait.Sprite = by?.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;
        _portrait.Object.Active = _portrait.Sprite != null;
        _words.Text = words;
        (_timeLeft, NeedsFrames) = (time, true);
    }

    private void Follow(HealthChangedEvent change)
    {
        if (!Object.ActiveInScene) return; // what happened before there were cards would look like a warning
        if (change is { Delta: < 0, Target.IsDead: false, Source: { IsUnannounced: true, Maker: { } maker } })
        {
            AddUp(maker, change);
            return;
        }
        if (_timeLeft > _hitTime / 2 && _told?.GoesOnWith(change) == true) change = _told.With(change);
        bool isSeen = change.Source.StatusEffect != null; // the hero wears its sign
        if (change.Delta >= 0 || (!change.Target.IsDead && (isSeen || !change.IsGreatHit))) return;
        float time = change.Target.IsDead ? _fallTime : _hitTime;
        if (change.Source.StatusEffect is { } effect) Tell(by: null, effect.EffectName, time);
        else if (change.Source.Maker is { IsDestroyed: false } foe && foe != change.Target)
            Tell(foe, change.Target.IsDead ? "did it" : $"-{NumberTexts.Up(-change.Delta)}", time);
        else return;
        _told = change;
    }

    private void AddUp(BaseStats foe, HealthChangedEvent blow)
    {
        bool goesOn = _worn.By == foe && GameTime.Seconds - _worn.At < Apart;
        _worn = (foe, (goesOn ? _worn.Lost : 0) - blow.Delta, GameTime.Seconds);
        if (_worn.Lost < Worn * blow.Target.GetMaxHealth() || _timeLeft > 0) return;
        Tell(foe, $"-{NumberTexts.Up(_worn.Lost)}", _hitTime);
        _worn = default;
    }
}
