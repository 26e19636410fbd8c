using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Quests;

/// <summary>
/// Counts beaten foes of one kind. Players know them by their name: whom others call has it, too, though its health may differ.
/// </summary>
public sealed class KillEnemyObjective : IQuestObjective
{
    /// <summary>Where bosses are.</summary>
    internal const string AtTheEnd = "In the last room of each run";

    /// <summary>The foe to beat.</summary>
    [Authored(Required = true)] private EnemyConfig _enemy = null!;

    public Sprite? ObjectiveIcon => _enemy.Icon;
    public string Whereabouts => _enemy.IsBoss ? AtTheEnd : "In fights all over this realm";

    public Observable<float> ObserveProgress() => InjectionUtils.GetContainer().Resolve<CombatService>().OnHealthChanged
        .Where(change => change.Target.IsDead && IsMeant(change.Target.ComponentCache.GetCachedComponent<EntityConfig>()))
        .Select(static _ => 1f);

    public bool CanProgress(EncounterConfig config) => config.Event?.AllEnemies().Any(IsMeant) == true;
    public string GenerateObjectiveText(float maxValue) => FormattableString.Invariant($"Kill {maxValue} {_enemy.Name}");

    private bool IsMeant(EntityConfig? foe) => foe?.Name == _enemy.Name;
}
