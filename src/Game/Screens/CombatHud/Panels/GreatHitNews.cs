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
/// Tells what a hero has lost, if that was much at once, and whose work most of it was: with six foes about and at double speed nobody sees it. It is one
/// number for all that has hit the hero meanwhile, so that it is what the health bar has lost.
/// </summary>
public sealed class GreatHitNews : Behaviour
{
    /// <summary>Seconds within which whatever hits a hero is one loss. While it is told it goes on.</summary>
    private const float Together = 1.5f;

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

    /// <summary>What the hero has lost since then, and the greatest part of it.</summary>
    private (double Since, float Lost, HealthChangedEvent? Worst) _loss;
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
        if (change.Delta >= 0 || change.Source.Maker is { StormLeft: > 0 }) return; // everybody knows whose storm it is
        if (_timeLeft <= 0 && GameTime.Seconds - _loss.Since > Together) _loss = (GameTime.Seconds, 0, null);
        _loss.Lost -= change.Delta;
        if (_loss.Worst == null || change.Delta < _loss.Worst.Delta) _loss.Worst = change;
        if (change.Target.IsDead) TellFall(change);
        else if (_loss is { Worst.Source: { StatusEffect: null, Maker: { IsDestroyed: false } foe } } && foe != change.Target // an effect has a sign
            && _loss.Lost >= BaseStats.GreatHit * change.Target.GetMaxHealth())
            Tell(foe, $"-{NumberTexts.Up(_loss.Lost)}", _timeLeft > 0 && !change.IsGreatHit ? _timeLeft : _hitTime);
    }

    private void TellFall(HealthChangedEvent last)
    {
        if (last.Source.StatusEffect is { } effect) Tell(by: null, effect.EffectName, _fallTime);
        else if (last.Source.Maker is { IsDestroyed: false } foe && foe != last.Target) Tell(foe, "did it", _fallTime);
    }
}
