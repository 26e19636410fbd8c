using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Beside the health of the foe that strikes next: the mark of what it will ask for, which fills until it does. Players keep a card for
/// that, or dare not to.
/// </summary>
public sealed class ForetoldCall : Behaviour
{
    [Authored(Required = true)] private EntityHealthBar _healthBar = null!;

    /// <summary>The mark, pale, and what has filled of it.</summary>
    [Authored(Required = true)] private Image _mark = null!, _filled = null!;

    /// <summary>What it shows, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored(Required = true)] private Sprite[] _marks = [];

    protected override void OnFrame()
    {
        var blow = _healthBar.Owner is { } foe && !foe.IsPlayer() ? GreatBlows.FindForetold(foe) : null;
        _mark.Object.Active = blow != null;
        if (blow == null) return;
        _mark.Sprite = _filled.Sprite = _marks[(int)GreatBlows.CallOf(blow)];
        _filled.FillAmount = blow.ChargeModule.Progress;
    }
}
