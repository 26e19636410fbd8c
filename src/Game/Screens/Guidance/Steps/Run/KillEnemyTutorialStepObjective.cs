using Engine.Content;
using R3;
using Talvik.Common.Streams;

namespace Talvik.Screens.Guidance;

/// <summary>Waits until some foes have fallen, or all.</summary>
public sealed class KillEnemyTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    /// <summary>Waits for all foes of the room instead of counting.</summary>
    [Authored] private bool _allEnemiesDead;

    /// <summary>Foes that must fall after the step began, at least one. It also ends when none is left.</summary>
    [Authored] private int _requiredDeadEnemies;

    public override void Initialize()
    {
        base.Initialize();
        if (_allEnemiesDead) WaitForAll();
        else Count();
    }

    private void WaitForAll() => CompleteOn(CombatService.ObserveAllEnemies
        .Select(static enemies => enemies.Select(static enemy => enemy.ObserveIsDead()).CombineLatestList()).Switch()
        .Where(static dead => dead.Length > 0 && !dead.Contains(false)));

    /// <summary>The count goes on when the list changes, for that happens each time a fallen foe has faded.</summary>
    private void Count()
    {
        int died = 0;
        CompleteOn(CombatService.ObserveAllEnemies
            .Select(static enemies => enemies.Where(static enemy => !enemy.IsDead)
                .Select(static enemy => enemy.ObserveIsDead().Where(static dead => dead).Take(1)).Merge()).Switch()
            .Where(_ => ++died >= _requiredDeadEnemies || Array.TrueForAll(CombatService.AllEnemies, static enemy => enemy.IsDead)));
    }
}
