using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// What a press on a hero's card costs, always at the same place. While the card counts its seconds there is no other number. It costs nothing to dig
/// somebody out, which players have to see: else they save their mana. Whoever pays with health reads how much of each hundred that is, as with mana.
/// Between two fights nothing can be had for it, and the card sleeps.
/// </summary>
public sealed class CardPrice : Behaviour
{
    [Authored(Required = true)] private CombatCharacterPanelViewModel _card = null!;

    /// <summary>Seen with the number.</summary>
    [Authored(Required = true)] private SceneObject _price = null!;
    [Authored(Required = true)] private Label _amount = null!;

    /// <summary>What it is paid with.</summary>
    [Authored(Required = true)] private Image _sign = null!;
    [Authored(Required = true)] private Sprite _mana = null!, _health = null!;

    /// <summary>Covers the card between two fights.</summary>
    [Authored(Required = true)] private SceneObject _asleep = null!;

    /// <summary>Of the number: if it is lower than usual, and if there is too little mana for it.</summary>
    [Authored] private Colour _cheap = Colour.White, _dear = Colour.White;

    /// <summary>How much larger it is then.</summary>
    [Authored] private float _dearSize = 1;

    [Inject] private readonly EncounterService _encounterService = null!;

    protected override void OnFrame()
    {
        bool isFight = _encounterService.InEvent;
        _asleep.Active = !isFight;
        var ability = _card.Ability;
        bool digs = _card.Advice.Says == CardSays.Frees;
        _price.Active = isFight
            && ability is { BaseModule.ManaCost: > 0, AbilitySource.Stats.IsDead: false } && (digs || ability.Phase == AbilityPhase.Idle);
        if (!_price.Active) return;
        float health = digs ? 0 : ability!.AbilitySource.Character?.HealthPrice ?? 0;
        _sign.Sprite = health > 0 ? _health : _mana;
        float price = digs ? 0 : health > 0 ? 100 * health : ability!.ManaCost;
        bool isAffordable = digs || ability!.IsAffordable;
        _amount.Text = NumberTexts.Up(price);
        _amount.Colour = !isAffordable ? _dear : health <= 0 && price < ability!.BaseModule.ManaCost ? _cheap : Colour.White;
        float size = isAffordable ? 1 : _dearSize;
        _price.Transform.LocalScale = new Vector3(size, size, 1);
    }
}
