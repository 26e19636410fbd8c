using Engine.Injection;
using Engine.Loop;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// The nearest foe that can walk leaves its fight and comes for the caster, a thing. If it is there when the clock has run out, the on-trigger
/// modules serve it.
/// </summary>
public sealed class AbilityFetchModule : AbilityModule
{
    /// <summary>Metres from the caster at which it has arrived, and seconds before the end at which it helps itself.</summary>
    private const float ArmsLength = 1.6f, AtLast = 0.1f;

    [Inject] private readonly CombatService _combatService = null!;

    public override void Activate(BaseStats[] targets)
    {
        if (FindFetcher() is { } fetcher) Fetch(fetcher).Detach();
    }

    private EnemyPursueController? FindFetcher() => _combatService.ActiveEnemies
        .Where(static foe => !foe.IsIncapacitated && !GreatBlows.WindsUp(foe) && EnemyConfig.Of(foe) is { LeadsFight: false })
        .Select(static foe => foe.Object.Get<EnemyPursueController>()).OfType<EnemyPursueController>().Where(static foe => foe.Enabled)
        .MinBy(DistanceTo);

    private async Task Fetch(EnemyPursueController fetcher)
    {
        var (stats, movement) = (fetcher.Object.Get<BaseStats>()!, fetcher.Object.Get<CharacterMovement>()!);
        bool isServed = false;
        fetcher.Enabled = false;
        await Wait.NextFrame(); // the cast has not quite begun
        while (!isServed && BaseAbility.Phase == AbilityPhase.Casting && stats is { IsDestroyed: false, IsDead: false })
        {
            bool isThere = DistanceTo(fetcher) < ArmsLength;
            if (isThere) movement.CancelNavigation();
            else if (!stats.IsIncapacitated) movement.NavigateTo(AbilitySource.Transform.Position);
            isServed = isThere && !stats.IsIncapacitated && BaseAbility.RemainingCharge < AtLast;
            if (isServed) BaseAbility.OnTriggerBehaviour([stats]);
            else await Wait.NextFrame();
        }
        if (stats is { IsDestroyed: false, IsDead: false }) fetcher.Enabled = true;
    }

    private float DistanceTo(EnemyPursueController foe) => Vector3.Distance(foe.Transform.Position, AbilitySource.Transform.Position);
}
