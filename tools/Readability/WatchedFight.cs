using Engine.Content;
using Engine.Desktop;
using Engine.Figures;
using Fights;
using Fights.Balance;
using Talvik.Abilities;
using Talvik.Cutscenes;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Summons;

namespace Readability;

/// <summary>Plays a room of a real run on auto-play, with full supercharges, and has its frames measured or saved.</summary>
/// <param name="window">Without one nothing is drawn, and only the signs are measured.</param>
/// <param name="folder">Where the frames are saved, if anywhere.</param>
internal sealed class WatchedFight(FightGame game, GameWindow? window, string? folder)
{
    private const int Frames = 12;
    private const float Longest = 60, BetweenLooks = 0.5f;

    /// <summary>Seconds after a boss's last moment in which the picture is all its own.</summary>
    private const float LastWords = 0.8f;

    private readonly EncounterReward _reward = new()
    {
        VisualChestPrefab = game.Asset<Template>("templates/chest-golden"),
        LootTable = game.Asset<BaseLootTableDefinition>("loot/haunted-house/boss"),
    };

    private bool IsLost => game.Service<IPartyService>().LocalPlayerPartyValue!.Members.All(static hero => hero.Stats.IsDead);

    /// <param name="between">Seconds from one frame to the next.</param>
    public void Measure(Meeting meeting, int seed, float between, Tally tally)
    {
        Begin(meeting, seed);
        var pixels = window == null ? null : new FrameMeasure(game, window);
        for (int i = 0; i < Frames; i++)
        {
            game.For(i == 0 ? 1 : between);
            WaitForSummon();
            if (IsLost || !game.Service<EncounterService>().InEvent) break;
            WaitForFigures();
            new SignMeasure(game).Count(tally);
            new StandMeasure(game).CountCrowd(tally);
            var picture = pixels?.Count(tally);
            if (folder != null)
                picture?.Save(Path.Combine(folder, $"{Path.GetFileName(meeting.Fight)}-{Path.GetFileName(meeting.Room)}-{i + 1:00}.png"));
        }
    }

    /// <summary>
    /// Looks at the whole fight, twice in a second. Great blows begin at set times, so the looks of each seed come at other moments: all of
    /// them would catch the camera just as it sets out for a ring. Every second fight is played by hand.
    /// </summary>
    public void Follow(Meeting meeting, int seed, Tally tally)
    {
        Begin(meeting, seed);
        var (stands, signs) = (new StandMeasure(game), new SignMeasure(game));
        var sight = new SightMeasure(game, stands);
        var pixels = window == null || folder == null ? null : new FrameMeasure(game, window);
        var boss = game.Service<CombatService>().ActiveEnemies.MaxBy(static foe => foe.GetMaxHealth())!;
        var hand = seed % 2 == 0 ? new ByHand(game, seed) : null;
        game.Service<SettingsService>().SetAutoPlayActive(hand == null);
        game.For(BetweenLooks * (seed % 10) / 10f);
        for (float time = 0; time < Longest && !IsOver(); time += BetweenLooks)
        {
            hand?.Press();
            game.For(BetweenLooks);
            WaitForSummon();
            if (IsOver()) break;
            WaitForFigures();
            stands.Count(tally, boss);
            bool isHidden = sight.Count(tally);
            signs.Count(tally);
            signs.CountBossFace(tally, boss);
            if (isHidden) Save($"{time:00.0}-hidden");
            else if (time % 2 == 0) Save($"{time:00}");
        }
        if (!boss.IsDead || IsLost) return;
        game.For(LastWords);
        tally.FallsHidden.Add(stands.ShareBehind(boss) > HeapMeasure.Much);
        Save("falls");

        bool IsOver() => boss.IsDead || IsLost;

        void Save(string moment) => pixels?.Capture().Save(Path.Combine(folder!, $"{Path.GetFileName(meeting.Fight)}-{seed}-{moment}.png"));
    }

    /// <summary>Looks at an ordinary fight from its first second to its end, every second time by hand. The summon comes in the middle of it.</summary>
    public void FollowHeaps(Meeting meeting, int seed, Tally tally)
    {
        const float SummonAfter = 5, Patience = 0.65f;
        var summons = game.Service<SummonService>();
        summons.SetPlayerSummon(summons.GetAllSummonAbilities().First(static summon => summon.AssetName.EndsWith("bear")));
        Begin(meeting, seed);
        var hand = seed % 2 == 0 ? new ByHand(game, seed, Patience) : null;
        game.Service<SettingsService>().SetAutoPlayActive(hand == null);
        var stands = new StandMeasure(game);
        var (heaps, sight) = (new HeapMeasure(stands, game.Service<CombatService>()), new SightMeasure(game, stands));
        var pixels = window == null || folder == null ? null : new FrameMeasure(game, window);
        for (float time = 0; time < Longest && !IsLost && game.Service<EncounterService>().InEvent; time += BetweenLooks)
        {
            if (time == SummonAfter) game.Service<IPartyService>().LocalPlayerPartyValue!.PartySummonAbility!.ChargeModule.FullyCharge();
            if (time == SummonAfter) hand?.CallSummon();
            hand?.Press();
            game.For(BetweenLooks);
            WaitForSummon();
            WaitForFigures();
            bool isHidden = heaps.Count(tally, BetweenLooks) | sight.Count(tally);
            if (isHidden || time % 2 == 0)
                pixels?.Capture().Save(Path.Combine(folder!,
                    $"{meeting.Fight.Replace('/', '-')}-{seed}-{time:00.0}{(isHidden ? "-hidden" : "")}.png"));
        }
    }

    /// <summary>
    /// Looks at a fight by hand while several great blows are wound up at once, or a storm rages. A boss is weakened all the time, so that the storm
    /// comes.
    /// </summary>
    public void FollowThreats(Meeting meeting, int seed, Tally tally)
    {
        const float Weakening = 0.015f;
        Begin(meeting, seed);
        game.Service<SettingsService>().SetAutoPlayActive(false);
        var combat = game.Service<CombatService>();
        var boss = meeting.IsBoss ? combat.ActiveEnemies.MaxBy(static foe => foe.GetMaxHealth()) : null;
        var (signs, hand) = (new SignMeasure(game), new ByHand(game, seed));
        var pixels = window == null || folder == null ? null : new FrameMeasure(game, window);
        for (float time = 0; time < Longest && !IsLost && game.Service<EncounterService>().InEvent && boss?.IsDead != true; time += BetweenLooks)
        {
            if (boss != null && Storm.Of(boss) == null)
                boss.ModifyHealth(new HealthChangedSource(boss, -Weakening * boss.GetMaxHealth())
                {
                    DrawText = false,
                    PlayHitVFX = false,
                    IgnoreDefence = true,
                });
            hand.Press();
            game.For(BetweenLooks);
            WaitForSummon();
            WaitForFigures();
            bool isPraised = signs.CountWords(tally);
            int threats = GreatBlows.FindWoundUp(combat).Count();
            if (boss == null && threats > 0)
            {
                int asking = GreatBlows.FindWoundUp(combat).Select(static blow => blow.AbilitySource.Stats!.Name).Distinct().Count();
                tally.DifferentAtOnce.Add(asking > SignMeasure.MostAsked(combat));
            }
            bool areSeveral = threats >= 2 || (threats == 1 && boss != null && Storm.Of(boss) != null);
            if (areSeveral) signs.CountThreats(tally);
            if (!areSeveral && !isPraised) continue;
            pixels?.Capture().Save(Path.Combine(folder!, $"{meeting.Fight.Replace('/', '-')}-{seed}-{time:00.0}.png"));
        }
    }

    /// <summary>Counts what has to be read of a fight by hand, from its first second to its end.</summary>
    public void FollowWords(Meeting meeting, int seed, Tally tally)
    {
        const int Busy = 4;
        Begin(meeting, seed);
        game.Service<SettingsService>().SetAutoPlayActive(false);
        var (signs, hand) = (new SignMeasure(game), new ByHand(game, seed));
        var pixels = window == null || folder == null ? null : new FrameMeasure(game, window);
        for (float time = 0; time < Longest && !IsLost && game.Service<EncounterService>().InEvent; time += BetweenLooks)
        {
            hand.Press();
            game.For(BetweenLooks);
            WaitForSummon();
            WaitForFigures();
            if (signs.CountTexts(tally) >= Busy)
                pixels?.Capture().Save(Path.Combine(folder!, $"{meeting.Fight.Replace('/', '-')}-{seed}-{time:00.0}.png"));
        }
    }

    /// <summary>Saves one frame, from when the first blows are announced. The squad has a summon, so that all controls are there.</summary>
    public void Picture(Meeting meeting, int seed)
    {
        game.Service<SummonService>().SetPlayerSummon(game.Service<SummonService>().GetAllSummonAbilities().First());
        Begin(meeting, seed);
        game.For(5);
        WaitForFigures();
        new FrameMeasure(game, window!).Capture().Save(Path.Combine(folder!, $"{meeting.Room.Replace('/', '-')}.png"));
    }

    /// <summary>Saves how the squad cheers at a beaten boss, and how it stands there for the talk after that.</summary>
    public void PictureTalk(Meeting meeting, int seed)
    {
        const float Longest = 20;
        Begin(meeting, seed, game.Asset<DialogueGraph>($"dialogues/{meeting.Realm.Split('-')[^1]}-afterword"));
        var combat = game.Service<CombatService>();
        game.For(4 + seed % 5);
        WaitForSummon();
        var boss = combat.ActiveEnemies.MaxBy(static foe => foe.GetMaxHealth())!;
        while (!boss.IsDead) // a great one gets up again
        {
            boss.ModifyHealth(new HealthChangedSource(boss, -boss.GetMaxHealth()) { IgnoreDefence = true, IgnoreEvasion = true });
            game.For(0.5f);
        }
        var frames = new FrameMeasure(game, window!);
        game.Until(() => game.Service<EncounterService>().IsEventComplete, Longest);
        game.For(LastWords);
        Save("cheers");
        game.Until(() => game.Service<DialogueService>().IsTalking, Longest);
        game.For(1);
        Save("talks");

        void Save(string moment) => frames.Capture().Save(Path.Combine(folder!, $"{Path.GetFileName(meeting.Fight)}-{seed}-{moment}.png"));
    }

    private void Begin(Meeting meeting, int seed, DialogueGraph? afterword = null)
    {
        var random = new Random(seed);
        CharacterConfig[] squad = meeting.Heroes is [] ? WholeRun.DrawSquad(game, random)
            : [.. meeting.Heroes.Select(hero => game.Asset<CharacterConfig>($"characters/{hero}"))];
        foreach (var hero in squad) game.Train(hero, meeting.Level, random);
        game.Equip(game.Asset<PotionItemDefinition>("items/potion-health"));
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
