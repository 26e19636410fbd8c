using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Lays barrier tape over that part of a health bar which is about to be lost. It is still there, and may stay: a mark tells whose card saves it.
/// The tape is always red, for in the green of "Heal!" a threat looked like a gift.
/// </summary>
public sealed class ComingLoss : Behaviour
{
    /// <summary>In units, between what is threatened and what is safe.</summary>
    private const float Edge = 2;

    [Authored(Required = true)] private Image _health = null!;

    /// <summary>All of the below.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;

    /// <summary>Covers the health, and the stripes upon that.</summary>
    [Authored(Required = true)] private Image _tape = null!, _stripes = null!;

    /// <summary>Covers both in turn, as far as health will be left. It looks like the health, but for its edge.</summary>
    [Authored(Required = true)] private Image _left = null!, _edge = null!;

    /// <summary>What saves it, as it stands in the sign and on the cards.</summary>
    [Authored(Required = true)] private Image _mark = null!;

    /// <summary>What it shows, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored(Required = true)] private Sprite[] _marks = [];

    /// <param name="share">Of the full health.</param>
    /// <param name="call">What saves it, if anything does.</param>
    public void Show(float share, BlowAnswer? call = null)
    {
        _root.Active = share > 0;
        if (share <= 0) return;
        _mark.Object.Active = call != null;
        if (call is { } answer) _mark.Sprite = _marks[(int)answer];
        float health = _health.FillAmount, left = MathF.Max(0, health - share);
        var bar = (UiRect)_health.Transform;
        _tape.FillAmount = health;
        _stripes.FillAmount = MathF.Min(health, 1 - bar.Height / 2 / bar.Width); // the end of a full bar is round
        _edge.FillAmount = left > 0 ? left + Edge / bar.Width : 0;
        (_left.Sprite, _left.Colour, _left.FillAmount) = (_health.Sprite, _health.Colour, left);
    }
}
