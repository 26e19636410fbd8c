using Engine.Content;
using Engine.Objects;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Lays barrier tape over that part of a health bar which is about to be lost. It is still there, and may stay. The tape is always
/// red, for in the green of "Heal!" a threat looked like a gift.
/// </summary>
public sealed class ComingLoss : Behaviour
{
    /// <summary>In units, between what is threatened and what is safe.</summary>
    private const float Edge = 2;

    /// <summary>How much is seen of what comes later.</summary>
    private const float Later = 0.4f;

    [Authored(Required = true)] private Image _health = null!;

    /// <summary>All of the below.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;

    /// <summary>Covers the health, and the stripes upon that.</summary>
    [Authored(Required = true)] private Image _tape = null!, _stripes = null!;

    /// <summary>Covers both in turn, as far as health will be left. It looks like the health, but for its edge.</summary>
    [Authored(Required = true)] private Image _left = null!, _edge = null!;

    /// <summary>Paler where something else is asked for first.</summary>
    [Authored(Required = true)] private CanvasGroup _strength = null!;

    /// <param name="share">Of the full health.</param>
    /// <param name="isLater">Something else is asked for before that.</param>
    public void Show(float share, bool isLater)
    {
        _root.Active = share > 0;
        if (share <= 0) return;
        _strength.Alpha = isLater ? Later : 1;
        float health = _health.FillAmount, left = MathF.Max(0, health - share);
        var bar = (UiRect)_health.Transform;
        _tape.FillAmount = health;
        _stripes.FillAmount = MathF.Min(health, 1 - bar.Height / 2 / bar.Width); // the end of a full bar is round
        _edge.FillAmount = left > 0 ? left + Edge / bar.Width : 0;
        (_left.Sprite, _left.Colour, _left.FillAmount) = (_health.Sprite, _health.Colour, left);
    }
}
