using Engine.Content;
using R3;

namespace Talvik.Abilities;

/// <summary>Lets the signals of another trigger set off the ability only while a condition holds.</summary>
public abstract class PassiveTriggerConditionModule : AbilityPassiveTriggerModule
{
    /// <summary>The trigger whose signals are filtered. Its own chance does not count.</summary>
    [Authored] private AbilityPassiveTriggerModule? _decorated;

    public override ModuleLimitation Limitation => ModuleLimitation.None;

    public override void Setup(Ability ability)
    {
        if (_decorated != null)
        {
            _decorated = _decorated.Copy(); // a trigger watches one owner
            _decorated.IsDecorated = true;
            _decorated.Setup(ability);
            Keep(Disposable.Create(_decorated.Destroy));
        }
        base.Setup(ability);
    }

    public override IEnumerable<Observable<Unit>> GetObservables() =>
        _decorated?.GetObservables().Select(signal => signal.Where(_ => Condition())) ?? [Observable.Never<Unit>()];

    /// <summary>Asked anew at every signal.</summary>
    public abstract bool Condition();
}
