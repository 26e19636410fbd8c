/*
 * Unlocks each listed hero and then adds it to the squad if it is missing there, all in one call;
 * an empty list completes at once.
 */
using Engine.Content;
using Talvik.Roster;
using Talvik.Squad;

namespace Talvik.Tutorials;

/// <summary>Unlocks heroes for free and appends them to the squad.</summary>
public sealed class SetupAdvancedCombatStep : AbstractTutorialStepObjective
{
    [Authored] private CharacterConfig[] _charactersToUnlock = [];

    public override void Initialize()
    {
        base.Initialize();
        var squad = Container.Resolve<SquadService>();
        foreach (var character in _charactersToUnlock)
        {
            Container.Resolve<CharacterService>().FreeUnlockCharacter(character);
            // The squad is read anew in each pass, so that an append builds on the one before.
            if (squad.CurrentSquadCharacters.Contains(character)) continue;
            squad.SetSquadCharacters([.. squad.CurrentSquadCharacters, character], updateSave: false);
        }
        Complete();
    }
}
