using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>The large bar of a boss or mini-boss, always in the same place.</summary>
public sealed class PlayerTargetHealthBar : Behaviour
{
    [Authored(Required = true)] private EntityHealthBar _healthBar = null!;

    /// <summary>
    /// Rates the room's foes, for whoever comes in. Hidden in a room without any, and from the moment when a boss appears, foes ask for something, or
    /// nobody is left to fight.
    /// </summary>
    [Authored] private SceneObject? _shownWithoutBoss;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject("boss")] private readonly EntityTag _bossEntityTag = null!;

    protected override void OnStarted()
    {
        var present = _combatService.ObserveAliveEnemies
            .Select(enemies => Array.Find(enemies, enemy => enemy.HasEntityTag(_bossEntityTag)));
        Keep(present.Subscribe(boss =>
        {
            Object.Active = boss != null;
            _healthBar.Configure(boss);
        }));
        var bossHasCome = present.Select(static boss => boss != null);
        var isAsking = GreatBlows.ObservePhases(_combatService, GreatBlows.Of).Select(_ => GreatBlows.IsAnyWoundUp(_combatService));
        var isPast = bossHasCome.CombineLatest(isAsking, static (hasCome, asks) => hasCome || asks).Scan(static (before, now) => before || now);
        var isHidden = _encounterService.CurrentEncounter
            .Select(room => room is { Event: null } ? Observable.Return(true) : isPast).Switch();
        Keep(isHidden.CombineLatest(_encounterService.ObserveEventComplete, static (hidden, isOver) => !hidden && !isOver)
            .Subscribe(shown => _shownWithoutBoss?.Active = shown));
    }
}
