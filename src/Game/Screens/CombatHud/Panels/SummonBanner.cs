using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>Says over the squad's summon what it does for everybody, as soon as it has come.</summary>
public sealed class SummonBanner : CastBanner
{
    private const float HalfWidth = 120;

    /// <summary>Seconds from its call until it stands there.</summary>
    [Authored] private float _delay;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;
    [Authored(Required = true)] private Label _words = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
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
        if (_summon is { IsDestroyed: false }) TryPlace(_summon);
    }

    private void Show(string deed)
    {
        _summon = _combatService.Summons.FindLast(static summon => summon.IsOfSquad);
        if (_summon == null || !TryPlace(_summon)) return;
        _words.Text = deed;
        Show(inGameTime: true);
    }

    private bool TryPlace(SummonedEntity summon)
    {
        if (_cameraService.MainCamera is not { } camera || ScreenAnchor.FindOverHead(camera.View, summon.Stats, _topMargin, HalfWidth) is not { } place) return false;
        ((UiRect)Transform).ScreenPosition = place;
        return true;
    }
}
