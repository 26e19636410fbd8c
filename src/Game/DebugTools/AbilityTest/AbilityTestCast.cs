/*
 * Turns the authored cast into the configs that the party is to spawn. A hero is copied and given
 * skills from its tree. Any other entity is wrapped in a new hero config, which is remembered so
 * that its character can later be told apart as a foe.
 */
using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>The party of the ability test: heroes with all their skills learnt, and foes set up as heroes.</summary>
public sealed class AbilityTestCast : AbstractPartySpawnLogic
{
    [Authored(Required = true)] private EntityConfig[] _cast = [];

    private readonly HashSet<CharacterConfig> _foes = [];

    public bool IsFoe(Character character) => _foes.Contains(character.Config);

    /// <summary>
    /// The configs are made when this is called, not on subscription, and each call makes new ones.
    /// </summary>
    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() => Observable.Return(_cast.Select(Prepare).ToList());

    private CharacterConfig Prepare(EntityConfig entity)
    {
        if (entity is CharacterConfig hero) return Teach(hero);
        var foe = new CharacterConfig
        {
            Id = entity.Id,
            Name = entity.Name,
            Role = CharacterRole.DPS,
            Icon = entity.Icon,
            StatsConfig = entity.StatsConfig,
            Attacks = entity.Attacks,
            EntityTags = entity.EntityTags,
            VisualsTemplate = entity.VisualsTemplate,
        };
        _foes.Add(foe);
        return foe;
    }

    private static CharacterConfig Teach(CharacterConfig hero)
    {
        var taught = hero.Copy();
        taught.Name = hero.Name;
        // A hero with three attacks, a base skill and two branches ends up with six, if the last
        // node of each has an ability.
        taught.Attacks = [.. hero.Attacks, .. Learnt(hero.SkillTree)];
        taught.SkillTree = null;
        return taught;
    }

    /// <summary>Each skill at its last level.</summary>
    private static IEnumerable<Ability> Learnt(SkillTreeDefinition? tree) => tree == null
        ? []
        : tree.Branches.Prepend(tree.BaseSkill).Select(static branch => branch.SkillTreeNodes.LastOrDefault()?.Ability).OfType<Ability>();
}
