/*
 * Places hand-made fighters in one scene of a windowless game, so that combat runs on real
 * services while its numbers stay fixed. The constructor sets up two hostile sides, starts the
 * game and puts the rules in. Each fighter comes out of one chain: Assemble gives the bare parts,
 * Body adds a side and what a fight needs, and Fighter places it with its abilities. Party uses
 * Body as the template for its members instead. After construction, this class lets time pass only
 * in For, Frame and Party.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Allegiance;
using Talvik.Backend;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests;

/// <summary>A fight on the game's real services. Its fighters have 1000 health, hit for 100, never miss and never dodge.</summary>
internal sealed class Skirmish : IDisposable
{
    /// <summary>Up and down again within 0.2 seconds.</summary>
    private static readonly TweenParameters Flash = new(TweenCurve.Linear, EaseEnd.In, duration: 0.1f, delay: 0, loops: 2,
        pingPongLoop: true);

    /// <summary>Round numbers, so that tests stay true when the authored ones are tuned.</summary>
    private static readonly CombatConfig Rules = new()
    {
        GlobalHealthTickRate = 1,
        MaxStatAdjustmentEffects = 3,
        SpeedConstant = 40,
        ShowtimeSlowDownValue = 0.1f,
        HitFlashColour = Colour.White,
        HitFlashTween = Flash,
        FadeStartTimeAfterDeath = 1,
        FadeTimeAfterDeath = 1,
    };

    /// <summary>
    /// Shared by all fighters of a side in this skirmish, since attitudes are looked up by group.
    /// </summary>
    private readonly AllegianceGroup _heroes = new(), _foes = new();
    private readonly Play _game;
    private readonly Scene _scene;

    /// <param name="heroes">Known to the roster beside the authored ones.</param>
    public Skirmish(params CharacterConfig[] heroes)
    {
        // Each group lists its own attitudes, to itself as well as to the other, so both lists are
        // needed for a fight in which both sides strike.
        _heroes.Relationships = [new Relationship { Other = _heroes, Attitude = Attitudes.Friendly },
            new Relationship { Other = _foes, Attitude = Attitudes.Aggressive }];
        _foes.Relationships = [new Relationship { Other = _foes, Attitude = Attitudes.Friendly },
            new Relationship { Other = _heroes, Attitude = Attitudes.Aggressive }];
        // Made with the constructor and not through Boot, Scene or Services, so no boot scene is
        // opened and no save is loaded here.
        _game = new Play(new WindowlessOptions(Play.Content)
        {
            Rebind = bind =>
            {
                // Enemies that the game makes from its template get the plain sheet too, without
                // the attack of 100 that Body gives.
                bind.Value(Assemble(Sheet()), "enemyTemplate");
                // The authored characters stay in the roster, so that services which look them up
                // still find them beside the test's own.
                bind.Made(services => Roster([.. services.Resolve<ContentLibrary>().All<CharacterConfig>(), .. heroes]));
            },
        });
        _game.WaitFor(() => Get<ServerEnvironmentService>().ConfigValue != null); // else a worker reports in the middle of the fight
        // The scene gets a child of the host's container, so what is placed in it can reach the
        // game's services.
        _scene = _game.Loop.Scenes.Create("skirmish", _game.Host.Container.CreateChild());
        // Needs the running game, and has to come before any fighter is made, so that all of them
        // fight under these rules.
        Get<IConfigService>().UpsertConfig(Rules);
    }

    public Lighting Light => Get<Stage>().Light;
    public EntityTag BossTag => _game.Service<EntityTag>("boss");

    public CombatService Combat => Get<CombatService>();

    public T Get<T>(string? id = null) where T : notnull => _game.Service<T>(id);

    /// <summary>No defence and no luck.</summary>
    public static StatsConfig Sheet() => new() { BaseDefense = 0, BaseEvasion = 0, AttackVariance = 0, BaseCritChance = 0 };

    /// <summary>Something else that is in the place.</summary>
    public T Add<T>() where T : Behaviour, new() => new SceneObject(typeof(T).Name, _scene).Add<T>();

    /// <summary>Somebody on no side, who can do nothing but take what a test gives them.</summary>
    public BaseStats Bystander(StatsConfig? sheet = null, params Behaviour[] more)
    {
        // Has neither a group nor an ability set, collider or target tracker, unless the test
        // hands over such parts in more.
        var somebody = Assemble(sheet ?? Sheet(), more);
        somebody.Object.MoveToScene(_scene);
        return somebody;
    }

    /// <summary>Fights on the player's side.</summary>
    public BaseStats Hero(Vector3 at = default, params Ability[] abilities) => Fighter(_heroes, at, abilities);

    /// <summary>Fights against it, from the start.</summary>
    public BaseStats Foe(Vector3 at = default, params Ability[] abilities)
    {
        // Fighter only puts it in the scene. The combat service counts it as an active enemy
        // because of the second call, which a hero does not need.
        var foe = Fighter(_foes, at, abilities);
        Combat.AddActiveEnemy(foe);
        return foe;
    }

    public void For(float seconds) => _game.For(seconds);

    public void Frame() => _game.Frame();

    public void Dispose() => _game.Dispose();

    /// <summary>The player's party, with a hero for each list of abilities.</summary>
    public Party Party(float mana, params Ability[][] heroes)
    {
        // The template itself is never moved to the scene; it only serves the party as a pattern
        // for its members.
        var template = Body(_heroes);
        template.Add<Walker>();
        template.Add<CharacterMovement>();
        // One config for each list: Party(10, [a], [b, c]) gives two heroes, the first with a, the
        // second with b and c. Each gets a sheet of its own.
        CharacterConfig[] members =
            [.. heroes.Select(abilities => new CharacterConfig { StatsConfig = StrongSheet(), Attacks = [.. abilities] })];
        // The roster must know the members before the party enters the scene and they are spawned.
        Get<CharacterConfigDB>().GetAllConfigs().AddRange(members);
        var party = new SceneObject("party");
        new SceneObject("formation", party).Add<PartyFormation>();
        party.Add(new AssignedAllegiance().With("group", _heroes));
        party.Add<PartyAbilitySet>();
        // The party is filled in completely while it is still outside the scene. Template, spawn
        // logic and parent are set by field name, so these strings must match the fields of Party.
        var made = (Party)party.Add(new Party { MaxMana = mana }
            .With("characterTemplate", template.Add<Character>()).With("isLocalPlayer", true)
            .With("spawnLogic", party.Add(new StaticPartySpawnLogic().With("characters", members)))
            .With("spawnedCharactersParent", new SceneObject("members", party)));
        party.MoveToScene(_scene);
        // Lets one frame pass, so that the caller gets a party that has had its start.
        Frame();
        return made;
    }

    /// <summary>
    /// The position is set before the fighter enters the scene, so it never stands at the origin
    /// first. The abilities follow once it is there.
    /// </summary>
    private BaseStats Fighter(AllegianceGroup side, Vector3 at, Ability[] abilities)
    {
        var fighter = Body(side);
        fighter.Transform.Position = at;
        fighter.MoveToScene(_scene);
        fighter.Get<AbilitySet>()!.SetActionList(abilities);
        return fighter.Get<BaseStats>()!;
    }

    /// <summary>
    /// The sheet is set before the stats join the object, and the extra parts come after the four
    /// common ones. The object is in no scene yet; callers reach it through the Object of the
    /// returned stats.
    /// </summary>
    private static BaseStats Assemble(StatsConfig sheet, params Behaviour[] more)
    {
        var stats = new BaseStats().With("config", sheet);
        var somebody = new SceneObject("somebody");
        foreach (var part in (Behaviour[])[stats, new EntityStatusEffects(), new AssignedAllegiance(), new EntityTags(), .. more])
            somebody.Add(part);
        return stats;
    }

    /// <summary>
    /// Fills the very list that GetAllConfigs returns, as Party does later when it adds its
    /// members.
    /// </summary>
    private static CharacterConfigDB Roster(CharacterConfig[] heroes)
    {
        var roster = new CharacterConfigDB();
        roster.GetAllConfigs().AddRange(heroes);
        return roster;
    }

    /// <summary>
    /// Makes a new sheet at each call, so changing one fighter's sheet leaves the others alone.
    /// </summary>
    private static StatsConfig StrongSheet()
    {
        var sheet = Sheet();
        sheet.BaseAttack = 100;
        return sheet;
    }

    /// <summary>
    /// Returns a fighter outside any scene: Fighter moves it in, and Party keeps it as a template.
    /// </summary>
    private static SceneObject Body(AllegianceGroup side)
    {
        var fighter = Assemble(StrongSheet(), new CapsuleCollider(), new TargetTracker(), new Animator(), new EntityAnimationsHandler(),
            new AbilitySet()).Object;
        fighter.Get<AssignedAllegiance>()!.With("group", side);
        return fighter;
    }
}

/// <summary>
/// Shortcuts for fighters made by Body. They rely on its ability set and target tracker, which a
/// bystander lacks unless it was given them.
/// </summary>
internal static class SkirmishMoves
{
    public static AbilitySet Set(this BaseStats fighter) => fighter.Object.Get<AbilitySet>()!;

    public static BaseStats? Target(this BaseStats fighter) => fighter.Object.Get<TargetTracker>()!.Target;

    public static Ability Ability(this BaseStats fighter, int index = 0) => fighter.Set().ActionList[index];

    /// <summary>
    /// Index counts in the fighter's action list from 0, in the order the test gave the abilities.
    /// The result is what TryAbility says, so a refused cast is false and no exception.
    /// </summary>
    public static bool Casts(this BaseStats fighter, BaseStats? target = null, int index = 0) =>
        fighter.Set().TryAbility(fighter.Ability(index), target);
}
