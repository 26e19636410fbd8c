/*
 * Plays each hero's card twice in the arena, once plain and once with the modifiers from the last
 * level of a passive skill, and compares what is left afterwards. Play runs one such fight and
 * puts its outcome into a string by means of Describe. A trick counts as missing if both strings
 * are equal.
 */
using Game.Tests.Combat;
using Talvik.Abilities;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Stats;

namespace Game.Tests.Abilities;

/// <summary>The last level of a passive skill also changes what its hero's card does.</summary>
public sealed class CardTrickTests : ArenaTests
{
    [Fact]
    public void Each_trick_that_a_card_is_taught_leaves_something_behind()
    {
        List<string> missing = [];
        int tricks = 0;
        foreach (var hero in Arena.Assets.All<CharacterConfig>())
        {
            // Levels without modifiers teach the card nothing, so there is nothing to compare.
            foreach (var level in hero.SkillTree!.Branches.Select(static skill => skill.SkillTreeNodes[^1])
                .Where(static level => level.AbilityModifiers.Length > 0))
            {
                tricks++;
                if (Play(hero, level, []) == Play(hero, level, level.AbilityModifiers)) missing.Add($"{hero.Name}: {level.Ability!.Name}");
            }
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
        // Guards against a search that finds hardly any tricks and so passes without a test.
        Assert.True(tricks >= 20);
    }

    /// <returns>What is to be seen on everybody when the card has done its work.</returns>
    private string Play(CharacterConfig hero, SkillTreeNode level, AbilityModifier[] tricks)
    {
        // The partner has to be somebody else, so bruna gets odell.
        var fight = Meet([hero.Id, hero.Id == "bruna" ? "odell" : "bruna"], "creaky-chair");
        var set = fight.Heroes[0].AbilitySet;
        set.SetAbilityModifiers(tricks);
        set.SetActionList(hero.Attacks.Append(level.Ability));
        // Healing would not show at full health, nor would won mana in a full store, hence the
        // losses here and below.
        foreach (var member in fight.Heroes) member.Stats.SetHealth(member.Stats.GetMaxHealth() / 2);
        fight.Party.ModifyMana(-50);
        Arena.For(2); // until the foe is in reach
        PressFirstCard();
        Arena.For(2.5f);
        return string.Join(' ',
            fight.Heroes.Select(static member => member.Stats).Concat(fight.Foes).Select(Describe).Append($"{fight.Party.Mana:0}"));
    }

    /// <summary>
    /// Rounded, so a trick has to change a shield by about a point or health by about a hundredth
    /// of the whole to be noticed.
    /// </summary>
    private static string Describe(BaseStats fighter) =>
        $"{fighter.StatusEffects!.ActiveEffectInstancesValue.Count}/{fighter.Shield:0}/{fighter.AttackBlocks}/{fighter.HealthShare:0.00}";
}
