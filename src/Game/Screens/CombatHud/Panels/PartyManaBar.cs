using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// The mana that the whole party shares. It falls with the press, not only when the hero casts. How much a right answer has brought stands
/// beside it for a moment: in place of how much there is, players took it for that.
/// </summary>
public sealed class PartyManaBar : Behaviour
{
    /// <summary>What sums may lack by rounding.</summary>
    private const float Tiny = 0.01f;

    /// <summary>The least that is told of what comes at once: plain hits bring it by the drop.</summary>
    private const float Gift = 5;

    /// <summary>Seconds for which that is told.</summary>
    private const float Told = 1.4f;

    [Authored] private Label? _manaText;
    [Authored] private Label? _gainText;
    [Authored] private Image? _manaFill;

    /// <summary>The bar that shows the mana just spent.</summary>
    [Authored] private Image? _damageFill;

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    private Party? _party;
    private float _before, _gain;
    private double _toldUntil;

    private bool IsGainTold => GameTime.Seconds < _toldUntil;

    protected override void OnStarted()
    {
        var spent = new TrailingBar(Run);
        Keep(_configService.ObserveConfig<CombatUIConfig>().Subscribe(config => spent.Motion = config.DamageAnimCurve));
        Keep(_partyService.LocalPlayerParty
            .Select(static party => party?.ObserveFreeMana().CombineLatest(party.ObserveMaxMana, static (mana, most) => (mana, most))
                ?? Observable.Empty<(float, float)>()).Switch()
            .Subscribe(now =>
            {
                var (mana, most) = (MathF.Max(0, now.Item1), now.Item2); // casts that a lesson forces may overspend
                float fill = most > 0 ? mana / most : 0;
                _manaText?.Text = $"{NumberTexts.Of((int)(mana + Tiny))}/{NumberTexts.Up(most)}"; // a card must not seem to be paid for
                _manaFill?.FillAmount = fill;
                spent.Follow(_damageFill, fill);
            }));
    }

    protected override void OnFrame()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        float change = party == _party ? party.Mana - _before : 0;
        (_party, _before) = (party, party.Mana);
        if (change >= Gift) (_gain, _toldUntil) = (change + (IsGainTold ? _gain : 0), GameTime.Seconds + Told);
        _gainText?.Text = IsGainTold ? $"+{NumberTexts.Of((int)MathF.Round(_gain))}" : "";
    }
}
