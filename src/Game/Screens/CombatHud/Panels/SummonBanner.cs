using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Says over the squad's summon what it does for everybody, as soon as it has come.</summary>
public sealed class SummonBanner : HeadBanner
{
    private const float HalfWidth = 120;

    /// <summary>Seconds from its call until it stands there.</summary>
    [Authored] private float _delay;

    [Authored(Required = true)] private Label _words = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private SummonedEntity? _summon;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_partyService.LocalPlayerParty.Select(static party => party?.PartyAbilitySet.AbilityCastSuccess ?? Observable.Empty<Ability>()).Switch()
            .Select(static cast => (cast as SummonAbility)?.SummonModule?.FirstDeed).Where(static deed => !string.IsNullOrEmpty(deed))
            .Delay(Ability.AbilityDelay(_delay)).Subscribe(deed => Show(deed!)));
    }

    /// <summary>It moves along with the summon.</summary>
    protected override void OnFrame()
    {
        if (_summon is { IsDestroyed: false }) TryPlace(_summon.Stats, HalfWidth);
    }

    private void Show(string deed)
    {
        _summon = _combatService.Summons.FindLast(static summon => summon.IsOfSquad);
        if (_summon == null || !TryPlace(_summon.Stats, HalfWidth)) return;
        _words.Text = deed;
        Show(inGameTime: true);
    }
}
