using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells who has felled a hero. What they lose before that is seen on their bar, and what the whole squad loses to a great blow is told once, with
/// the mistake.
/// </summary>
public sealed class FallNews : Behaviour
{
    /// <summary>Seconds for which it is told.</summary>
    private const float Stay = 10;

    /// <summary>Seen while there is something to tell.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Image _portrait = null!;

    /// <summary>An effect, which has no portrait, is named instead.</summary>
    [Authored(Required = true)] private Label _words = null!;

    /// <summary>All else that is told of the hero, which waits meanwhile: nobody reads two lines.</summary>
    [Authored] private CanvasGroup? _otherNews;

    private readonly CompositeDisposable _disposables = [];
    private float _timeLeft;

    public void Setup(BaseStats hero)
    {
        _disposables.Clear();
        _disposables.Add(hero.OnHealthChanged.Where(static change => change is { Delta: < 0, Target.IsDead: true }).Subscribe(Tell));
        _disposables.Add(hero.OnResurrected.Subscribe(_ => _timeLeft = 0));
    }

    protected override void OnCreated() => _root.Active = false;

    protected override void OnFrame()
    {
        _timeLeft -= MathF.Min(GameTime.Delta, GameTime.RealDelta); // a faster game leaves no less time to read, a paused one all of it
        _root.Active = _timeLeft > 0;
        _otherNews?.Alpha = _timeLeft > 0 ? 0 : 1;
        NeedsFrames = _timeLeft > 0;
    }

    protected override void OnDestroyed() => _disposables.Dispose();

    private void Tell(HealthChangedEvent last)
    {
        if (!Object.ActiveInScene) return; // what happened before there were cards would look like a warning
        if (last.Source.StatusEffect is { } effect) Tell(by: null, effect.EffectName);
        else if (last.Source.Maker is { IsDestroyed: false } foe && foe != last.Target) Tell(foe, "did it");
    }

    private void Tell(BaseStats? by, string words)
    {
        _portrait.Sprite = by?.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;
        _portrait.Object.Active = _portrait.Sprite != null;
        _words.Text = words;
        (_timeLeft, NeedsFrames) = (Stay, true);
    }
}
