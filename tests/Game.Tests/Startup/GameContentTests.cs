/*
 * Loads the authored content and checks rules that span several entries: elements answer each
 * other, levels grow in power, and skills modify only abilities their hero has.
 */
using Talvik.Abilities;
using Talvik.Host;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Stats;

namespace Game.Tests.Startup;

public class GameContentTests
{
    [Fact]
    public void Everything_that_is_authored_fits_together()
    {
        using var game = GameContent.Load("../../../../content");
        var content = game.Assets;
        // An element that deals more than 1 to another must get less than 1 back from it: with 1.5
        // from A to B, B needs an entry for A below 1.
        foreach (var element in content.All<ElementalType>())
            Assert.All(element.DamageModifiers.Where(entry => entry.Modifier > 1),
                entry => Assert.Contains(entry.Type.DamageModifiers, answer => answer.Type == element && answer.Modifier < 1));
        // Levels 1 to the highest are each compared with the one before, so level 0 must exist
        // too.
        foreach (var levels in content.All<CharacterLevelConfig>())
            Assert.All(Enumerable.Range(1, levels.GetMaxLevel()), level =>
                Assert.True(levels.GetLevel(level)!.PowerLevel > levels.GetLevel(level - 1)!.PowerLevel, $"{levels}, level {level}"));
        foreach (var hero in content.All<CharacterConfig>())
        {
            SkillTreeNode[] skills = [.. hero.SkillTree!.Branches.Append(hero.SkillTree.BaseSkill)
                .Append(hero.SkillTree.SuperchargeModifier).SelectMany(static branch => branch.SkillTreeNodes)];
            // OfType also drops the nulls of skills that bring no ability.
            string[] abilities = [.. skills.Select(static skill => skill.Ability).Concat(hero.Attacks).OfType<Ability>()
                .Select(static ability => ability.Name)];
            Assert.All(skills.SelectMany(static skill => skill.AbilityModifiers),
                modifier => Assert.Contains(modifier.NameOfModifiedAbility, abilities));
        }
    }
}
