using Engine.Content;
using Engine.Loop;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Squad;

namespace Fights;

/// <summary>The real game in memory, in which one fight after another is played.</summary>
public sealed class FightGame : IDisposable
{
    public const float FrameTime = 1 / 60f;

    private readonly string _user = Directory.CreateTempSubdirectory("fights-").FullName;
    private readonly GameContent _content;
    private readonly GameHost _game;

    /// <param name="content">The folder of all that is authored.</param>
    public FightGame(string content)
    {
        _content = GameContent.Load(content);
        _game = new GameHost(_content, new HostOptions { Folders = new GameFolders(content, _user, Path.Combine(_user, "cache")) });
    }

    public ContentLibrary Assets => _content.Assets;
    public GameLoop Loop => _game.Loop;

    /// <summary>Leaves the place before and opens another for these heroes, as if a run began there. All chance follows from the seed.</summary>
    /// <param name="first">Everybody has learnt the first skill of their tree, the supercharge.</param>
    public void Enter(string scene, EncounterConfig room, CharacterConfig[] heroes, bool first, int seed)
    {
        foreach (var place in Loop.Scenes.All.Where(static place => !place.Lasts).ToArray()) Loop.Scenes.UnloadNow(place);
        GameRandom.Source = new Random(seed);
        Learn(heroes, first);
        Service<SquadService>().SetSquadCharacters([.. heroes], updateSave: false);
        Service<SquadService>().SetFormation(PartyNavFormation.BattleFormation);
        Service<EncounterService>().SetEncounter(room, startNewEncounter: true);
        Service<EncounterService>().ClearEvent();
        var opening = _game.Open(scene);
        while (!opening.IsCompleted) Frame();
        opening.GetAwaiter().GetResult();
        Frame();
    }

    public T Service<T>() where T : notnull => _game.Container.Resolve<T>();

    public void Frame() => Frame(FrameTime);

    public void Frame(float seconds) => _game.Step(seconds);

    public void Dispose()
    {
        GameRandom.Source = Random.Shared;
        _game.Dispose();
        _content.Dispose();
        Directory.Delete(_user, recursive: true);
    }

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
