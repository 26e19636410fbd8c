using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Says beside the summon's button what it does for everybody, as soon as it has come.</summary>
public sealed class SummonBanner : CastBanner
{
    /// <summary>Seconds from its call until it stands there.</summary>
    [Authored] private float _delay;

    [Authored(Required = true)] private Label _words = null!;

    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_partyService.LocalPlayerParty.Select(static party => party?.PartyAbilitySet.AbilityCastSuccess ?? Observable.Empty<Ability>()).Switch()
            .Select(static cast => (cast as SummonAbility)?.SummonModule?.FirstDeed).Where(static deed => !string.IsNullOrEmpty(deed))
            .Delay(Ability.AbilityDelay(_delay)).Subscribe(deed =>
            {
                _words.Text = deed!;
                Show(inGameTime: true);
            }));
    }
}
