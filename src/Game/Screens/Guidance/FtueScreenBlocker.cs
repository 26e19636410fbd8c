using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Fight;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Is there, and swallows every click, while a step of a lesson waits for its time. In a fight it is not: cards that look ready have to be.
/// </summary>
public sealed class FtueScreenBlocker : Behaviour
{
    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    protected override void OnCreated() => Keep(_ftueService.ObserveFtueScreenBlocker()
        .CombineLatest(_combatService.AnyEnemiesActive, static (blocked, isFight) => blocked && !isFight)
        .Subscribe(blocked => Object.Active = blocked));
}
