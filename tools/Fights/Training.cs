using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Fights;

/// <summary>Brings heroes to where a player would have them.</summary>
public static class Training
{
    /// <summary>With the highest rank. Levels count from 0 here.</summary>
    public const int HighestLevel = 24;

    /// <summary>
    /// The rank that players mostly have by that level, and all its skill points spent: the supercharge first, the others by chance.
    /// </summary>
    public static void Train(this WindowlessGame game, CharacterConfig hero, int level, Random random)
    {
        var (roster, skills) = (game.Service<CharacterService>(), game.Service<SkillTreeService>());
        if (!roster.State(hero).Unlocked) roster.FreeUnlockCharacter(hero);
        roster.DebugModifyCharacterRank(hero, Math.Max(0, level < 14 ? (level - 7) / 4 : (level - 10) / 2) - roster.State(hero).Rank);
        roster.DebugModifyCharacterLevel(hero, level - roster.State(hero).Level);
        skills.ResetSkillTree(hero);

        var tree = hero.SkillTree!;
        SkillTreeNode[] nodes =
            [.. tree.Branches.Append(tree.BaseSkill).Append(tree.SuperchargeModifier).SelectMany(static branch => branch.SkillTreeNodes)];
        random.Shuffle(nodes);
        for (int spent = -1; spent != skills.GetSpentSkillPoints(hero);)
        {
            spent = skills.GetSpentSkillPoints(hero);
            foreach (var node in nodes) skills.UnlockNode(hero, node);
        }
    }

    /// <summary>Three of a potion on the belt.</summary>
    /// <param name="potion">Left out, it is the one that heals.</param>
    public static void Equip(this WindowlessGame game, PotionItemDefinition? potion = null)
    {
        potion ??= game.Assets.Get<PotionItemDefinition>("items/potion-health");
        game.Service<InventoryService>().AddItem(new InventoryItemQuantity(potion, 3), updateSave: false);
        game.Service<PotionsService>().SetPotions([potion], triggerSave: false);
        game.Service<PotionsService>().ResetPotionCharges();
    }
}
