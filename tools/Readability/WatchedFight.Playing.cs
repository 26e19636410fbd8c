using Engine.Content;
using Engine.Figures;
using Fights;
using Fights.Balance;
using Talvik.Cutscenes;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Loot;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Stats;

namespace Readability;

// How a fight is set up, and goes on from one look at it to the next.
internal sealed partial class WatchedFight
{
    private readonly EncounterReward _reward = new()
    {
        VisualChestPrefab = game.Asset<Template>("templates/chest-golden"),
        LootTable = game.Asset<BaseLootTableDefinition>("loot/haunted-house/boss"),
    };

    /// <summary>Draws the present fight.</summary>
    private FrameMeasure? _pixels;

    private bool IsLost => game.Service<IPartyService>().LocalPlayerPartyValue!.Members.All(static hero => hero.Stats.IsDead);

    private bool IsOver => IsLost || !game.Service<EncounterService>().InEvent;

    private void Begin(Meeting meeting, int seed, DialogueGraph? afterword = null)
    {
        var random = new Random(seed);
        CharacterConfig[] squad = meeting.Heroes is [] ? WholeRun.DrawSquad(game, random)
            : [.. meeting.Heroes.Select(hero => game.Asset<CharacterConfig>($"characters/{hero}"))];
        foreach (var hero in squad) game.Train(hero, meeting.Level, random);
        game.Equip();
        game.Service<CharacterService>().ResetCharacterHealth();
        game.Service<SettingsService>().SetAutoPlayActive(true);
        var encounter = new EncounterConfig
        {
            Scene = game.Asset<SceneTemplate>($"scenes/rooms/{meeting.Room}"),
            Event = game.Asset<EncounterEvent>($"fights/{meeting.Fight}"),
            PowerLevel = meeting.Power,
            Pairs = EncounterConfig.PairsIn(EncounterType.MiniBoss, isBranch: false, level: 0),
            Afterword = afterword,
            EncounterReward = _reward, // its chest stands in the room, and in the way
        };
        game.EnterRun(encounter, squad, first: true, seed);
        foreach (var hero in game.Service<IPartyService>().LocalPlayerPartyValue!.Members) hero.AbilitySet.Supercharge?.ChargeModule.FullyCharge();
        game.WaitFor(() => game.Service<CombatService>().ActiveEnemies.Length > 0);
        WaitForFigures();
        _pixels = window == null ? null : new FrameMeasure(game, window);
    }

    private BaseStats FindBoss() => game.Service<CombatService>().ActiveEnemies.MaxBy(static foe => foe.GetMaxHealth())!;

    private ByHand PlayByHand(int seed, float patience = 0)
    {
        game.Service<SettingsService>().SetAutoPlayActive(false);
        return new ByHand(game, seed, patience);
    }

    /// <summary>Plays on from one look at the fight to the next.</summary>
    /// <param name="hand">Presses cards before each look. Without it auto-play does.</param>
    /// <param name="before">Told the second of each look before the time until then passes.</param>
    /// <returns>The same second when it is time to look.</returns>
    private IEnumerable<float> Looks(ByHand? hand, Func<bool> hasEnded, Action<float>? before = null)
    {
        for (float time = 0; time < Longest && !hasEnded(); time += BetweenLooks)
        {
            before?.Invoke(time);
            hand?.Press();
            game.For(BetweenLooks);
            WaitForSummon();
            WaitForFigures();
            yield return time;
        }
    }

    /// <summary>Saves what the player sees now, if pictures are wanted.</summary>
    private void Save(Meeting meeting, int seed, string moment)
    {
        if (folder != null) _pixels?.Capture().Save(Path.Combine(folder, $"{meeting.Fight.Replace('/', '-')}-{seed}-{moment}.png"));
    }

    /// <summary>The fight stands still, out of the picture, while a summon makes its entrance.</summary>
    private void WaitForSummon()
    {
        if (!game.Service<CutsceneService>().IsCutsceneActive) return;
        game.Until(() => !game.Service<CutsceneService>().IsCutsceneActive, seconds: 20);
        game.For(0.5f); // until the fight's own camera is back
    }

    /// <summary>Figures are made by workers, which a game that runs at full speed leaves behind.</summary>
    private void WaitForFigures()
    {
        while (game.Loop.Scenes.FindAll<Model>().Exists(static model => model is { Picture: null, Figure.Length: > 0 }))
        {
            Thread.Sleep(30);
            game.Host.Step(0);
        }
        game.Host.Step(0); // the bars find the heads of new figures
    }
}
