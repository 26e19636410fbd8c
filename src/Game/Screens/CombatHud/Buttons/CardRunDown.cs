using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.Text;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Some cards come back before their time, such as the one that a foe asks for. The seconds that are left run out in sight then: players read them,
/// and took a card that was suddenly ready for a mistake. It can be pressed meanwhile.
/// </summary>
public sealed class CardRunDown : Behaviour
{
    /// <summary>Real seconds that it takes.</summary>
    private const float Lasts = 0.4f;

    /// <summary>Seconds that must have been left: nobody wonders about the last one.</summary>
    private const float Sudden = 1;

    [Authored(Required = true)] private CombatCharacterPanelViewModel _card = null!;
    [Authored(Required = true)] private Image _recharge = null!;
    [Authored(Required = true)] private Label _seconds = null!;

    private float _left, _secondsBefore, _fillBefore, _fill;

    protected override void OnFrame()
    {
        if (_card.Ability is { Phase: AbilityPhase.Cooldown } ability)
        {
            (_secondsBefore, _fillBefore, _fill) = (ability.ShownCharge, _recharge.FillAmount, 0);
            _left = _secondsBefore > Sudden ? 1 : 0;
        }
        else if (_left > 0) RunDown();
    }

    /// <summary>Whoever is called meanwhile has the look of that.</summary>
    private void RunDown()
    {
        bool isReady = _card.Ability is { Phase: AbilityPhase.Idle } && _recharge.FillAmount == _fill;
        _left = isReady ? MathF.Max(0, _left - GameTime.RealDelta / Lasts) : 0;
        if (isReady) _recharge.FillAmount = _fill = _fillBefore * _left;
        _seconds.Object.Active = _left > 0;
        _seconds.Text = _left > 0 ? NumberTexts.Up(_secondsBefore * _left) : "";
    }
}
