using Engine.Content;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;

namespace Talvik.Barks;

/// <summary>A blow leaves somebody without health. Unless a foe is named, that may be a hero.</summary>
public sealed class EnemyDefeatedTrigger : BaseTrigger
{
    /// <summary>The hero who must strike the blow; anybody if left out.</summary>
    [Authored] private CharacterConfig? _optionalCharacter;

    /// <summary>The foe who must fall; anybody if left out.</summary>
    [Authored] private EnemyConfig? _optionalEnemyConfig;

    /// <summary>Only if nobody has felled them: they have made an end by themselves.</summary>
    [Authored] private bool _byItself;

    protected override Observable<Unit> InternalObserveTrigger()
    {
        var defeats = Resolve<CombatService>().OnHealthChanged
            .Where(change => change.Target.Health <= 0 && (!_byItself || change.Target.IsGoneByItself)
                && (_optionalEnemyConfig == null || change.Target.Id == _optionalEnemyConfig.Id));
        return _optionalCharacter == null
            ? defeats.AsUnitObservable()
            : Follow(_optionalCharacter, hero => defeats.Where(change => change.Source.Entity == hero));
    }
}
