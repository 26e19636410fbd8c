using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Tutorials;

/// <summary>Has the player level a hero up, and counts the taps that remain. It also ends when the hero cannot rise any further.</summary>
public sealed class CheekyLevelUpCharacterTutorialStepObjective : AbstractPointingStep
{
    /// <summary>Id of the anchor on the button that levels up.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";

    /// <summary>The level to reach, counted from 0.</summary>
    [Authored] private int _targetLevel;
    [Authored(Required = true)] private CharacterConfig _characterConfig = null!;

    public override void Initialize()
    {
        base.Initialize();
        var characters = Container.Resolve<CharacterService>();
        Watch(characters.ObserveState(_characterConfig), (state, group) =>
        {
            if (state.Level >= _targetLevel || !characters.CanLevelUpCharacter(_characterConfig)) Complete();
            else
            {
                group.Add(Ftue.ObserveShownUI(_uiElementName).Select(static anchor => anchor?.Button).WhereNotNull()
                    .Subscribe(button => Ftue.ShowFingerPointer(button, clickCount: _targetLevel - state.Level)));
            }
        });
    }
}
