using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Quests;

/// <summary>Counts beaten foes of one kind.</summary>
public sealed class KillEnemyObjective : IQuestObjective
{
    /// <summary>The foe to beat.</summary>
    [Authored(Required = true)] private EnemyConfig _enemy = null!;

    public Sprite? ObjectiveIcon => _enemy.Icon;

    public Observable<float> ObserveProgress() => InjectionUtils.GetContainer().Resolve<CombatService>().OnHealthChanged
        .Where(change => change.Target.Id == _enemy.Id && change.Target.IsDead).Select(static _ => 1f);

    public bool CanProgress(EncounterConfig config) => config.Event?.AllEnemies().Contains(_enemy) == true;
    public string GenerateObjectiveText(float maxValue) => FormattableString.Invariant($"Kill {maxValue} {_enemy.Name}");
}
