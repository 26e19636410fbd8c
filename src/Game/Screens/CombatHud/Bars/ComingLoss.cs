using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Presentation.Entities;

namespace Talvik.Screens.CombatHud;

/// <summary>Lays barrier tape over that part of a health bar which is about to be lost. It is still there, and may stay.</summary>
public sealed class ComingLoss : Behaviour
{
    /// <summary>In units, between what is threatened and what is safe.</summary>
    private const float Edge = 2;

    /// <summary>How much darker the tape of "Heal!" is than the word, or it would look like health.</summary>
    private const float Shade = 0.35f;

    [Authored(Required = true)] private Image _health = null!;

    /// <summary>All of the below.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;

    /// <summary>Covers the health, and the stripes upon that.</summary>
    [Authored(Required = true)] private Image _tape = null!, _stripes = null!;

    /// <summary>Covers both in turn, as far as health will be left. It looks like the health, but for its edge.</summary>
    [Authored(Required = true)] private Image _left = null!, _edge = null!;

    [Inject] private readonly DamageDisplayConfig _colours = null!;

    private Colour _red;

    /// <param name="share">Of the full health.</param>
    /// <param name="call">What saves it. The tape has the colour of that word.</param>
    public void Show(float share, BlowAnswer call = BlowAnswer.Stop)
    {
        _root.Active = share > 0;
        if (share <= 0) return;
        var colour = _colours.FindCallColour(call) ?? _red;
        _tape.Colour = call == BlowAnswer.Heal ? Colour.Mix(colour, Colour.Black, Shade) : colour;
        float health = _health.FillAmount, left = MathF.Max(0, health - share);
        var bar = (UiRect)_health.Transform;
        _tape.FillAmount = health;
        _stripes.FillAmount = MathF.Min(health, 1 - bar.Height / 2 / bar.Width); // the end of a full bar is round
        _edge.FillAmount = left > 0 ? left + Edge / bar.Width : 0;
        (_left.Sprite, _left.Colour, _left.FillAmount) = (_health.Sprite, _health.Colour, left);
    }

    protected override void OnCreated() => _red = _tape.Colour;
}
