using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells how much is left of a fighter's shield, of the most that it was. It is whole while nothing hurts them, and hidden without a shield.</summary>
public sealed class ShieldStrip : Behaviour
{
    [Authored(Required = true)] private Image _fill = null!;

    private readonly SerialDisposable _watch = new();
    private float _full, _shield;

    /// <summary>Whether no blow takes any more of the fighter's health for now.</summary>
    public bool IsHeld
    {
        private get;
        set
        {
            if (field == value) return;
            field = value;
            Show();
        }
    }

    public void Setup(BaseStats stats)
    {
        _full = 0;
        _watch.Disposable = stats.ObserveShield.Subscribe(shield =>
        {
            (_shield, _full) = (shield, shield > 0 ? MathF.Max(_full, shield) : 0);
            Show();
        });
    }

    protected override void OnDestroyed() => _watch.Dispose();

    private void Show() => (_fill.FillAmount, Object.Active) = (IsHeld ? 1 : _full > 0 ? _shield / _full : 0, IsHeld || _shield > 0);
}
