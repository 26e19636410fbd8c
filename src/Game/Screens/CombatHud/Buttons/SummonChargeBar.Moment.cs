using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// A summon can be called at any time, but at some it is worth much more. The gauge says so in the word that cards have for that.
public sealed partial class SummonChargeBar
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds for which the word stays: nobody can press what flickers.</summary>
    private const float Readable = 1;

    /// <summary>Seen while this is the moment to call: the word, and rays as around a card.</summary>
    [Authored] private SceneObject[] _now = [];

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
        bool canCall = _encounterService.InEvent && !_blowAnswerService.IsAsking && _partyService.LocalPlayerPartyValue is { PartySummonAbility: { } summon } party
            && party.PartyAbilitySet.CanCast(summon) == AbilityAvailabilityState.Ready;
        if (canCall && IsNow()) _wordLeft = Readable;
        foreach (var call in _now) call.Active = canCall && _wordLeft > 0;
    }

    private bool IsNow() => _partyService.LocalPlayerPartyValue is { PartySummonAbility: SummonAbility { SummonModule: { } about } } party
        && SummonMoments.IsNow(about.BestMoments, _combatService, party.Members);
}
