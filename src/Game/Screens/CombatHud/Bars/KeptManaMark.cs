using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Marks in the blue bar how much of it the next answer needs, as long as some card would take from that.</summary>
public sealed class KeptManaMark : Behaviour
{
    /// <summary>All of it, as wide as a full bar.</summary>
    [Authored(Required = true)] private UiRect _root = null!;

    /// <summary>From the beginning of the bar to there.</summary>
    [Authored(Required = true)] private Image _part = null!;

    /// <summary>At its end, the mark of the cards that answer.</summary>
    [Authored(Required = true)] private Image _mark = null!;

    /// <summary>What it shows, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored(Required = true)] private Sprite[] _marks = [];

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly CardAdviceService _cardAdviceService = null!;

    protected override void OnFrame()
    {
        var kept = _cardAdviceService.FindKeptMana();
        _root.Object.Active = kept != null;
        if (kept is not { } answer) return;
        float share = answer.Mana / _partyService.LocalPlayerPartyValue!.MaxManaValue;
        _part.FillAmount = share;
        _mark.Sprite = _marks[(int)answer.Call];
        var place = (UiRect)_mark.Transform;
        place.AnchoredPosition = place.AnchoredPosition with { X = share * _root.Width };
    }
}
