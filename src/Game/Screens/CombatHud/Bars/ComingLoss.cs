using Engine.Content;
using Engine.Objects;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>Darkens that part of a health bar which is about to be lost.</summary>
public sealed class ComingLoss : Behaviour
{
    [Authored(Required = true)] private Image _health = null!;

    /// <summary>Covers the health.</summary>
    [Authored(Required = true)] private Image _lost = null!;

    /// <summary>Covers that in turn, as far as health will be left. It looks like the health.</summary>
    [Authored(Required = true)] private Image _left = null!;

    /// <param name="share">Of the full health.</param>
    public void Show(float share)
    {
        _lost.Object.Active = share > 0;
        if (share <= 0) return;
        _lost.FillAmount = _health.FillAmount;
        (_left.Sprite, _left.Colour, _left.FillAmount) = (_health.Sprite, _health.Colour, _health.FillAmount - share);
    }
}
