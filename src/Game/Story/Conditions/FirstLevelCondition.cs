using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Conditions;

/// <summary>Holds while the player could train a hero who has never been trained.</summary>
public sealed class FirstLevelCondition : GameCondition
{
    [Authored(Required = true)] private CharacterConfig _hero = null!;

    public override Observable<bool> ObserveConditionsMet()
    {
        var characters = Service<CharacterService>();
        return characters.ObserveState(_hero).CombineLatest(characters.ObserveLevelUpCharacters(),
            (state, trainable) => state.Level == 0 && trainable.Contains(_hero)).DistinctUntilChanged();
    }
}
