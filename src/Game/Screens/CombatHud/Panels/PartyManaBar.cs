using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>The mana that the whole party shares. It falls with the press, not only when the hero casts.</summary>
public sealed class PartyManaBar : Behaviour
{
    /// <summary>What sums may lack by rounding.</summary>
    private const float Tiny = 0.01f;

    [Authored] private Label? _manaText;
    [Authored] private Image? _manaFill;

    /// <summary>The bar that shows the mana just spent.</summary>
    [Authored] private Image? _damageFill;

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;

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
}
