using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>The large bar of a boss.</summary>
public sealed class PlayerTargetHealthBar : Behaviour
{
    [Authored(Required = true)] private EntityHealthBar _healthBar = null!;

    /// <summary>Hidden while the boss bar is shown.</summary>
    [Authored] private SceneObject? _shownWithoutBoss;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject("boss")] private readonly EntityTag _bossEntityTag = null!;

    protected override void OnStarted() => Keep(_combatService.ObserveActiveEnemies.Subscribe(enemies =>
    {
        var boss = Array.Find(enemies, enemy => enemy.HasEntityTag(_bossEntityTag));
        Object.Active = boss != null;
        _shownWithoutBoss?.Active = boss == null;
        _healthBar.Configure(boss);
    }));
}
