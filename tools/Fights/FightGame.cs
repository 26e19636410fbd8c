using Engine.Loop;
using Engine.Scenes;
using Talvik.Characters;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Parties;
using Talvik.SkillTree;

namespace Fights;

/// <summary>The real game in memory, in which one fight after another is played.</summary>
public sealed class FightGame : IDisposable
{
    public const float FrameTime = 1 / 60f;

    private const string Arena = "scenes/tests/arena";

    private readonly string _user = Directory.CreateTempSubdirectory("fights-").FullName;
    private readonly GameContent _content;
    private readonly GameHost _game;
    private Scene? _arena;

    /// <param name="content">The folder of the authored content.</param>
    public FightGame(string content)
    {
        _content = GameContent.Load(content);
        _game = new GameHost(_content, new HostOptions { Folders = new GameFolders(content, _user, Path.Combine(_user, "cache")) });
    }

    /// <summary>Everybody stands in place, rested, and the fight has just begun. The fight before is cleared away.</summary>
    public Fight Begin(Lineup lineup, int seed)
    {
        GameRandom.Source = new Random(seed);
        if (_arena != null) _game.Loop.Scenes.UnloadNow(_arena);
        CharacterConfig[] heroes = [.. lineup.Heroes.Select(name => Get<CharacterConfig>($"characters/{name}"))];
        Learn(heroes, lineup.Charged);
        Service<SquadService>().SetSquadCharacters([.. heroes], updateSave: false);
        Service<SquadService>().SetFormation(PartyNavFormation.BattleFormation);
        Service<EncounterService>().SetEncounter(new EncounterConfig { PowerLevel = lineup.Power, Event = Rows(lineup) }, startNewEncounter: true);
        Service<EncounterService>().ClearEvent();
        _arena = Open();
        return new Fight(this, lineup);
    }

    public T Service<T>() where T : notnull => _game.Container.Resolve<T>();

    public void Frame() => _game.Step(FrameTime);

    public void Dispose()
    {
        _game.Dispose();
        _content.Dispose();
        Directory.Delete(_user, recursive: true);
    }

    internal T Find<T>() where T : class => _game.Loop.Scenes.FindAll<T>()[0];

    private T Get<T>(string name) where T : Engine.Content.Asset => _content.Assets.Get<T>(name);

    private EncounterEvent Rows(Lineup lineup) => new()
    {
        FrontRowObjects = [.. lineup.FrontRow.Select(name => Get<EnemyConfig>($"foes/{name}"))],
        BackRowObjects = [.. lineup.BackRow.Select(name => Get<EnemyConfig>($"foes/{name}"))],
    };

    private Scene Open()
    {
        var opening = _game.Open(Arena);
        while (!opening.IsCompleted) Frame();
        return opening.GetAwaiter().GetResult();
    }

    /// <summary>The first skill or nothing.</summary>
    private void Learn(CharacterConfig[] heroes, bool first)
    {
        var skills = Service<SkillTreeService>();
        foreach (var hero in heroes.Distinct())
        {
            bool knows = skills.GetSpentSkillPoints(hero) > 0;
            if (first && !knows) skills.UnlockNode(hero, hero.SkillTree!.BaseSkill.SkillTreeNodes[0]);
            if (!first && knows) skills.ResetSkillTree(hero);
        }
    }
}
