/*
 * Puts a sign with a fixed word on living foes who are casting an ability whose ring is a mirage,
 * and deals all signs out anew whenever a phase of such an ability is reported.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells who draws a ring that is not there, so that nobody looks for a card against it.</summary>
public sealed class FalseRingSigns : Behaviour
{
    private const string Word = "Not real";

    [Authored(Required = true)] private StopSign[] _signs = [];

    [Inject] private readonly CombatService _combatService = null!;

    protected override void OnStarted() => Keep(GreatBlows.ObservePhases(_combatService, FalseRingsOf).Subscribe(_ => Show()));

    private void Show()
    {
        int shown = 0;
        foreach (var foe in _combatService.ActiveEnemies)
            if (shown < _signs.Length && !foe.IsDead && FalseRingsOf(foe).Any(static ring => ring.Phase == AbilityPhase.Casting))
                _signs[shown++].Show(foe, word: Word);
        // Signs left over are cleared, or they would keep an earlier foe: with three signs and one
        // caster, the second and third are emptied.
        for (; shown < _signs.Length; shown++) _signs[shown].Show(who: null);
    }

    /// <summary>
    /// Only modules that run on channel are searched; a foe without an ability set yields none.
    /// </summary>
    private static IEnumerable<Ability> FalseRingsOf(BaseStats foe) =>
        foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities.Where(static ability => ability.OnChannelModules.Exists(
            static module => module is AbilityVisualEffectModule { Effect: AbilityCircularTelegraph { IsMirage: true } })) ?? [];
}
