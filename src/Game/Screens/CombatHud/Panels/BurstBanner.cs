using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a card has let burst on foes, as one number beside the first of them. What bursts by a great trick is part of that one's number.
/// </summary>
public sealed class BurstBanner : PraiseBanner
{
    private Ability? _card;
    private double _begunAt;
    private float _taken, _ofLeader;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnBurst.Where(card => card.Type.IsUsualCard() && (card, card.BegunAt) != (_card, _begunAt))
            .Subscribe(card => (_card, _begunAt, _taken, _ofLeader) = (card, card.BegunAt, 0, 0)));
        Keep(_combatService.OnHealthChanged.Where(change => _card != null && change.Source.IsCombo && change.Source.Ability == _card)
            .Subscribe(Add));
        Keep(_combatService.OnHealthChanged.Where(ShareOfBar.FellsLeader).Subscribe(_ => Hide()));
    }

    private void Add(HealthChangedEvent burst)
    {
        bool isFirst = _taken <= 0;
        _taken += burst.ToldHarm;
        if (_taken <= 0) return; // a shield has kept all of it
        _ofLeader += ShareOfBar.LostBy(burst);
        var voice = _ofLeader is > 0 and < ShareOfBar.Much ? Voice.Quiet : Voice.Usual;
        bool isLouder = voice != Speaks;
        Speaks = voice;
        string word = $"Burst! {NumberTexts.Up(_taken)}";
        if (isFirst) Praise(burst.Target, word);
        else Rewrite(word, isLouder ? burst.Target : null);
    }
}
