/*
 * Compares the texts and warnings of the game's real content with the numbers of the abilities
 * behind them. The constructor takes the content library from a Play, which lives as long as the
 * test. Skills gathers the skill trees of all heroes, and Note makes the texts of one level from
 * its ability and modifiers. The tests then look for numbers in these texts with regular
 * expressions, so a change of wording in the content can matter as much as a change of numbers.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Physics;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Game.Tests.Abilities;

/// <summary>What abilities tell and show is what they do.</summary>
public sealed class AbilityContentTests : IDisposable
{
    private readonly Play _play = Play.Services();
    private readonly ContentLibrary _content;

    /// <summary>
    /// The base skill and the supercharge modifier stand outside Branches, so they are appended;
    /// else their texts would go unchecked.
    /// </summary>
    private IEnumerable<SkillTreeBranch> Skills => _content.All<CharacterConfig>().Select(static hero => hero.SkillTree!)
        .SelectMany(static tree => tree.Branches.Append(tree.BaseSkill).Append(tree.SuperchargeModifier));

    public AbilityContentTests() => _content = _play.Service<ContentLibrary>();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Texts_quote_only_numbers_that_their_abilities_have()
    {
        var skills = Skills.SelectMany(static skill => skill.SkillTreeNodes).ToList();
        string[] texts = [
            .. _content.All<Ability>().Concat(skills.Select(skill => skill.Ability).OfType<Ability>()).Select(ability => ability.Description),
            .. _content.All<PotionItemDefinition>().Select(potion => potion.Ability!.Description),
            .. skills.Select(skill => Note(skill).NodeDescription)];
        // Assert.All passes on an empty list, so this makes sure that there was something to read.
        Assert.True(texts.Length > 100);
        // A brace that is left over is a placeholder, such as {damageMultiplier}, for which no
        // number was filled in.
        Assert.All(texts, text => Assert.DoesNotContain("{", text));
    }

    /// <summary>Players plan by roles, so no skill may change what a hero does about great blows. Great tricks answer all of them.</summary>
    [Fact]
    public void Tanks_alone_make_foes_dizzy_and_their_usual_cards_say_what_that_is_for_as_those_of_strikers_do()
    {
        foreach (var hero in _content.All<CharacterConfig>())
        {
            bool isTank = hero.Role == CharacterRole.Tank;
            // Equal works both ways: each card of a tank has to stun, and no card of another hero
            // may.
            Assert.All(CardsOf(hero), card => Assert.Equal(isTank, GreatBlows.Stuns(card)));
            string told = CardsOf(hero)[0].Description;
            Assert.Equal(isTank, told.Contains("Answers \"Stop!\""));
            Assert.Equal(hero.Role == CharacterRole.DPS, told.Contains("Answers \"Break it!\""));
            // A modifier could bring the stun in by a side door, so those of the supercharge are
            // searched too.
            if (!isTank) Assert.DoesNotContain(hero.SkillTree!.SuperchargeModifier.SkillTreeNodes.SelectMany(static skill => skill.AbilityModifiers),
                static modifier => modifier.Module.Stuns);
        }

        // Attack cards come before those of the base skill, and the test above reads the first one
        // as the hero's usual card.
        static Ability[] CardsOf(CharacterConfig hero) => [.. hero.Attacks.Where(static ability => ability.Type.IsCard()),
            .. hero.SkillTree!.BaseSkill.SkillTreeNodes.Select(static skill => skill.Ability!)];
    }

    [Fact]
    public void Each_level_of_a_skill_tells_its_own_numbers()
    {
        var levels = _content.Get<CharacterConfig>("characters/rook").SkillTree!.Branches[0].SkillTreeNodes;
        // The pattern runs from "(defence" to the last "s" that stands alone, the seconds. Each
        // level changes one number: first 12 to 18, then 40 to 70.
        Assert.Equal(["(defence +40) for 12 s", "(defence +40) for 18 s", "(defence +70) for 18 s"],
            levels.Select(level => Regex.Match(level.Ability!.Description, @"\(defence.* s\b").Value));
    }

    /// <summary>Players pay for what they read there, and a rank-up shows them the next level in its own words.</summary>
    [Fact]
    public void What_a_skill_promises_of_its_next_level_is_all_that_level_does()
    {
        // Zip with the list moved on by one pairs each level with the next, so three levels give
        // two pairs and the last level promises nothing.
        Assert.All(Skills.SelectMany(static skill => skill.SkillTreeNodes.Zip(skill.SkillTreeNodes.Skip(1))), static levels =>
        {
            var (now, next) = levels;
            string told = Note(now).NodeNextLevelDescription;
            var more = Regex.Match(told, @"(\d+) % more damage");
            // Harm of 2 now and 2.5 next makes 100 * (2.5 / 2 - 1) = 25. The tolerance is there
            // because the text has whole percents only.
            if (more.Success) Assert.Equal(int.Parse(more.Groups[1].Value), 100 * (Harm(next) / Harm(now) - 1), tolerance: 1);
            // The percentage is worked out from two levels and need not stand in either
            // description, so it is taken out first. What precedes ", now " has to hold for the
            // next level, what follows it for the present one.
            string[] promise = (more.Success ? told.Replace(more.Value, "", StringComparison.Ordinal) : told).Split(", now ");
            AssertTrue(promise[0], next);
            if (promise.Length > 1) AssertTrue(promise[1], now);
            // Numbers that are new in the next description and not told. From "+40 for 12 s" to
            // "+40 for 18 s" the 18 must be told, the 40 need not.
            var kept = Numbers(Note(next).NodeDescription).Except(Numbers(Note(now).NodeDescription)).Except(Numbers(told));
            Assert.True(!kept.Any(), $"\"{told}\" does not say all of: {Note(next).NodeDescription}");
        });

        static void AssertTrue(string told, SkillTreeNode level)
        {
            // A promise may also quote damage and recast time, which the description can leave
            // out, so both are added before comparing.
            string does = Note(level).NodeDescription
                + (level.Ability == null ? "" : AbilityNumbers.FillIn(" {damageMultiplier} {recastTime}", level.Ability));
            Assert.True(!Numbers(told).Except(Numbers(does)).Any(), $"\"{told}\" is not: {does}");
        }
        // The multiplier counts for one firework: 0.5 with "3 fireworks" makes 1.5. Without such
        // words it counts once.
        static double Harm(SkillTreeNode level) => double.Parse(AbilityNumbers.FillIn("{damageMultiplier}", level.Ability!), CultureInfo.InvariantCulture)
            * (Regex.Match(Note(level).NodeDescription, @"(\d+) fireworks") is { Success: true } each ? int.Parse(each.Groups[1].Value) : 1);
        // Words from two to six count as numbers, but stay words: "two" does not match "2".
        static IEnumerable<string> Numbers(string text) =>
            Regex.Matches(text.ToLowerInvariant(), @"\d+(\.\d+)?|\b(two|three|four|five|six)\b").Select(static number => number.Value);
    }

    [Fact]
    public void A_ring_is_as_wide_as_the_blast_that_it_announces()
    {
        // Takes attacks that show a ring while they are channelled, and pairs the ring's measure
        // with the radius of each sphere among the effects of the cast itself.
        var blows = _content.All<EntityConfig>().SelectMany(fighter => fighter.Attacks)
            .Where(static attack => Effects(attack.OnChannelModules).Any(IsRing))
            .SelectMany(blow => Effects(blow.OnCastModules).Select(static effect => effect.Object.Get<SphereCollider>()).OfType<SphereCollider>()
                .Select(blast => (blow.Name, Ring: Shape(blow).SecondaryMeasurement, Blast: blast.Radius)))
            .ToList();
        Assert.True(blows.Count > 20);
        Assert.All(blows, static blow => Assert.True(blow.Ring == blow.Blast, blow.ToString()));
    }

    /// <summary>
    /// The shape is read through the authored field, by its name and the module's run-time type.
    /// Single throws if a module has no targetShape, so renaming the field breaks the test of the
    /// rings.
    /// </summary>
    private static AbilityShape Shape(Ability ability) => (AbilityShape)AuthoredField.Of(ability.TargetModule.GetType())
        .Single(static field => field.Name == "targetShape").Field.GetValue(ability.TargetModule)!;

    private static bool IsRing(AbilityVisualEffect effect) => effect is AbilityCircularTelegraph;

    private static IEnumerable<AbilityVisualEffect> Effects(List<AbilityModule> modules) =>
        modules.OfType<AbilityVisualEffectModule>().Select(static module => module.Effect);

    private static SkillTreeNodeInfoModel Note(SkillTreeNode skill) => new(null!, skill.Ability, skill.AbilityModifiers);
}
