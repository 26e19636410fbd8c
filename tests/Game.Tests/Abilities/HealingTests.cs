/*
 * Compares the healing that a character's upgrade screen promises with what the ability gives in a
 * real fight. The test walks through the character configs, reads the page for each, and lets
 * FindHealing stage a fresh fight for every healing card on it. Mismatches are gathered and
 * reported together, so one run names them all.
 */
using Game.Tests.Combat;
using R3;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public sealed class HealingTests : ArenaTests
{
    /// <summary>A page promised for one what two friends got together, and for others a part of it.</summary>
    [Fact]
    public void Each_friend_gets_back_what_the_page_of_the_healer_promises()
    {
        var roster = Arena.Service<CharacterService>();
        List<string> wrong = [];
        int told = 0;
        foreach (var config in Arena.Assets.All<CharacterConfig>())
        {
            roster.ShowUpgradeScreen(config);
            CharacterUpgradeScreenModel? page = null;
            // Subscribing and disposing at once only takes the current page. It relies on the
            // stream handing over its latest model during Subscribe; otherwise page would still be
            // null below.
            roster.ObserveUpgradeScreenModel().Subscribe(model => page = model).Dispose();
            foreach (var card in page!.Abilities.Where(static card => card.AbilityEffectModel?.EffectType == AbilityEffectType.Healing))
            {
                told++;
                float promised = card.AbilityEffectModel!.EffectValue, given = FindHealing(config, card.Name);
                if (MathF.Abs(given - promised) > 1) wrong.Add($"{config.Name}, {card.Name}: {promised:0} promised, {given:0} given");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // Guards against passing on nothing: without healing cards on the pages the list of
        // mismatches would be empty too.
        Assert.True(told >= 6);
    }

    /// <returns>What a friend gets who has as much health as the healer.</returns>
    private float FindHealing(CharacterConfig healer, string name)
    {
        var fight = Begin([healer.Id, healer.Id == "bruna" ? "pim" : "bruna"], ["creaky-chair"]);
        var (hero, friend) = (fight.Heroes[0], fight.Heroes[1].Stats);
        friend.IgnoreDamage = fight.Foes[0].IgnoreDamage = true;
        hero.AbilitySet.SetActionList(healer.Attacks.Append(healer.SkillTree!.BaseSkill.SkillTreeNodes[0].Ability));
        // The ratio brings the friend to the healer's maximum health: 1200 against 800 gives a
        // factor of 1.5. It has to come before the next line, which takes 5 percent of the new
        // maximum and so leaves room for the healing to count in full.
        friend.AddStatModifier(Stat.MaxHealth, hero.Stats.GetMaxHealth() / friend.GetMaxHealth(), isMultiplier: true, modifyBase: false);
        friend.SetHealth(friend.GetMaxHealth() * 0.05f);
        float given = 0;
        using var watch = friend.OnHealthChanged.Where(change => change.Source.Ability?.Name == name).Subscribe(change => given += change.Delta);
        var ability = hero.AbilitySet.Abilities.Single(ability => ability.Name == name);
        ability.StartChannelling(friend);
        Arena.For(9);
        return given;
    }
}
