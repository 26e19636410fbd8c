using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells how much is left of a fighter's shield, of the most that it was. Without one it is hidden, and so it is on the fallen.</summary>
public sealed class ShieldStrip : Behaviour
{
    [Authored(Required = true)] private Image _fill = null!;

    private readonly SerialDisposable _watch = new();
    private float _full;

    /// <param name="stats">None hides it.</param>
    public void Setup(BaseStats? stats)
    {
        _full = 0;
        _watch.Disposable = (stats?.ObserveShield.CombineLatest(stats.ObserveIsDead(), static (shield, isDead) => isDead ? 0 : shield)
            ?? Observable.Return(0f)).Subscribe(shield =>
        {
            _full = shield > 0 ? MathF.Max(_full, shield) : 0;
            (_fill.FillAmount, Object.Active) = (_full > 0 ? shield / _full : 0, shield > 0);
        });
    }

    protected override void OnDestroyed() => _watch.Dispose();
}
