using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a foe's sign asks for this: once it has been seen, and as long as there is time to press. The words of a great boss's storm are left out, for
/// that tells its own rule.
/// </summary>
public sealed class GreatBlowCondition : GameCondition
{
    /// <summary>Seconds for which the blow has been wound up, and that must be left afterwards.</summary>
    private const float SeenFor = 0.25f, Left = 1.5f;

    /// <summary>What has to be done about it.</summary>
    [Authored] private BlowAnswer _use;

    public override Observable<bool> ObserveConditionsMet()
    {
        var answers = Service<BlowAnswerService>();
        return Observable.EveryUpdate().Select(_ => IsAsked(answers, _use) && MayBreakIn(isUrgent: true)).DistinctUntilChanged();
    }

    internal static bool IsAsked(BlowAnswerService answers, BlowAnswer use) => answers.MostUrgent is { } danger && danger.Call == use
        && (use == BlowAnswer.Wait ? danger.Answers.Contains(use) : danger.HasHope) && !Storm.Has(danger.Blow)
        && danger.Blow.RemainingCharge >= Left && danger.Blow.CastTime - danger.Blow.RemainingCharge >= SeenFor;
}
