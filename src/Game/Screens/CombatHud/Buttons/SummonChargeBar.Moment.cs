using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// A summon can be called at any time, but at some it is worth much more. Then the gauge says what it would do.
public sealed partial class SummonChargeBar
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds for which the word stays: nobody can press what flickers.</summary>
    private const float Readable = 1;

    /// <summary>Seen while this is the moment to call: the word, and rays as around a card.</summary>
    [Authored] private SceneObject[] _now = [];

    /// <summary>That word.</summary>
    [Authored] private Label? _call;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private float _nextLook, _wordLeft;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        _wordLeft -= GameTime.RealDelta;
        if (_nextLook > 0) return;
        _nextLook = BetweenLooks;
        bool canCall = _encounterService.InEvent && !_blowAnswerService.IsAsking && !GreatBlows.IsAnyCalled(_combatService)
            && _partyService.LocalPlayerPartyValue is { PartySummonAbility: { } summon } party
            && party.PartyAbilitySet.CanCast(summon) == AbilityAvailabilityState.Ready;
        if (canCall && FindMoment() is { } summoned)
        {
            _wordLeft = Readable;
            _call?.Text = summoned.Call;
        }
        foreach (var call in _now) call.Active = canCall && _wordLeft > 0;
    }

    private AbilitySummonModule? FindMoment() =>
        _partyService.LocalPlayerPartyValue is { PartySummonAbility: SummonAbility { SummonModule: { } summoned } } party
        && SummonMoments.IsNow(summoned.BestMoments, _combatService, party.Members) ? summoned : null;
}
