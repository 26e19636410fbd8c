using Engine.Content;
using R3;
using Talvik.Common.Maths;
using Talvik.Roster;

namespace Talvik.Conditions;

/// <summary>Compares a hero's tokens with an amount.</summary>
public sealed class CharacterTokensCondition : GameCondition
{
    [Authored(Required = true)] private CharacterConfig _characterConfig = null!;

    /// <summary>The hero's tokens stand on its left, the amount on its right.</summary>
    [Authored] private Comparison _comparison;
    [Authored] private int _amount;

    public override Observable<bool> ObserveConditionsMet() => Service<CharacterService>().ObserveState(_characterConfig)
        .Select(state => GameConditionsHelper.CheckCondition(_comparison, state.Tokens, _amount)).DistinctUntilChanged();
}
