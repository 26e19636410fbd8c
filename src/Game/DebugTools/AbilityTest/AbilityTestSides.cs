/*
 * Sets the allegiance of the caster and of both groups of dummies when the active character
 * changes. The friends share the caster's side and the enemies get the other one, whether a hero
 * or a foe is casting.
 */
using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Allegiance;
using Talvik.Entities;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>Lets foes cast as foes, with the warnings that a player would see: the dummies change sides with whoever is active.</summary>
public sealed class AbilityTestSides : Behaviour
{
    [Authored(Required = true)] private AbilityTestUI _test = null!;
    [Authored(Required = true)] private AbilityTestCast _cast = null!;
    [Authored(Required = true)] private AllegianceGroup _heroes = null!;
    [Authored(Required = true)] private AllegianceGroup _foes = null!;
    [Authored(Required = true)] private SceneObject _friends = null!;
    [Authored(Required = true)] private SceneObject _enemies = null!;

    protected override void OnStarted() => Keep(_test.ObserveActiveCharacter().Subscribe(character =>
    {
        // For a foe the pair is swapped: the friendly dummies join the foes and the enemy dummies
        // join the heroes.
        if (character != null) TakeSides(character, _cast.IsFoe(character) ? (_foes, _heroes) : (_heroes, _foes));
    }));

    private void TakeSides(Character character, (AllegianceGroup Own, AllegianceGroup Other) sides)
    {
        character.Stats.GetAllegiance()!.AllegianceGroup = sides.Own;
        // Inactive ones are included, so that a group hidden now has the right side when it is
        // shown.
        foreach (var friend in _friends.GetAllBelow<AssignedAllegiance>(withInactive: true)) friend.AllegianceGroup = sides.Own;
        foreach (var enemy in _enemies.GetAllBelow<AssignedAllegiance>(withInactive: true)) enemy.AllegianceGroup = sides.Other;
    }
}
