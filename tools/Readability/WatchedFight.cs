using Engine.Desktop;
using Fights;
using Talvik.Abilities;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Summons;

namespace Readability;

/// <summary>Plays a room of a real run on auto-play, with full supercharges, and has its frames measured or saved.</summary>
/// <param name="window">Without one nothing is drawn, and only the signs are measured.</param>
/// <param name="folder">Where the frames are saved, if anywhere.</param>
internal sealed partial class WatchedFight(FightGame game, GameWindow? window, string? folder)
{
    private const int Frames = 12;
    private const float Longest = 60, BetweenLooks = 0.5f;

    /// <summary>Seconds after a boss's last moment in which the picture is all its own.</summary>
    private const float LastWords = 0.8f;

    /// <param name="between">Seconds from one frame to the next.</param>
    public void Measure(Meeting meeting, int seed, float between, Tally tally)
    {
        Begin(meeting, seed);
        for (int i = 0; i < Frames; i++)
        {
            game.For(i == 0 ? 1 : between);
            WaitForSummon();
            if (IsOver) break;
            WaitForFigures();
            new SignMeasure(game).Count(tally);
            new StandMeasure(game).CountCrowd(tally);
            var picture = _pixels?.Count(tally);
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
        var boss = FindBoss();
        var hand = seed % 2 == 0 ? PlayByHand(seed) : null;
        game.For(BetweenLooks * (seed % 10) / 10f);
        foreach (float time in Looks(hand, HasEnded))
        {
            if (HasEnded()) break;
            stands.Count(tally, boss);
            bool isHidden = sight.Count(tally);
            signs.Count(tally);
            signs.CountBossFace(tally, boss);
            if (isHidden) Save(meeting, seed, $"{time:00.0}-hidden");
            else if (time % 2 == 0) Save(meeting, seed, $"{time:00}");
        }
        if (!boss.IsDead || IsLost) return;
        game.For(LastWords);
        tally.FallsHidden.Add(stands.ShareBehind(boss) > HeapMeasure.Much);
        Save(meeting, seed, "falls");

        bool HasEnded() => boss.IsDead || IsLost;
    }

    /// <summary>
    /// Looks at an ordinary fight from its first second to its end, every second time by hand. The summon comes in the middle of it.
    /// </summary>
    public void FollowHeaps(Meeting meeting, int seed, Tally tally)
    {
        const float SummonAfter = 5, Patience = 0.65f;
        var summons = game.Service<SummonService>();
        summons.SetPlayerSummon(summons.GetAllSummonAbilities().First(static summon => summon.AssetName.EndsWith("bear")));
        Begin(meeting, seed);
        var hand = seed % 2 == 0 ? PlayByHand(seed, Patience) : null;
        var stands = new StandMeasure(game);
        var (heaps, sight) = (new HeapMeasure(stands, game.Service<CombatService>()), new SightMeasure(game, stands));
        foreach (float time in Looks(hand, () => IsOver, before: Summon))
        {
            bool isHidden = heaps.Count(tally, BetweenLooks) | sight.Count(tally);
            if (isHidden || time % 2 == 0) Save(meeting, seed, $"{time:00.0}{(isHidden ? "-hidden" : "")}");
        }

        void Summon(float time)
        {
            if (time != SummonAfter) return;
            game.Service<IPartyService>().LocalPlayerPartyValue!.PartySummonAbility!.ChargeModule.FullyCharge();
            hand?.CallSummon();
        }
    }

    /// <summary>
    /// Looks at a fight by hand while several great blows are wound up at once, or a storm rages. A boss is weakened all the time, so that
    /// the storm comes.
    /// </summary>
    public void FollowThreats(Meeting meeting, int seed, Tally tally)
    {
        const float Weakening = 0.015f;
        Begin(meeting, seed);
        var combat = game.Service<CombatService>();
        var boss = meeting.IsBoss ? FindBoss() : null;
        var signs = new SignMeasure(game);
        foreach (float time in Looks(PlayByHand(seed), () => IsOver || boss?.IsDead == true, before: Weaken))
        {
            bool isPraised = signs.CountWords(tally);
            int threats = GreatBlows.FindWoundUp(combat).Count();
            int asking = GreatBlows.FindWoundUp(combat).Where(static blow => !GreatBlows.IsGift(blow))
                .Select(static blow => blow.AbilitySource.Stats!.Name).Distinct().Count() + (GreatBlows.IsAnyCalled(combat) ? 1 : 0);
            if (asking > 0) tally.DifferentAtOnce.Add(asking > SignMeasure.MostAsked(combat));
            bool storms = boss != null && Storm.Of(boss) != null;
            bool areSeveral = threats >= 2 || (threats == 1 && storms);
            if (areSeveral) signs.CountThreats(tally);
            if (areSeveral || isPraised || storms) Save(meeting, seed, $"{time:00.0}");
        }

        void Weaken(float time)
        {
            if (boss == null || Storm.Of(boss) != null) return;
            boss.ModifyHealth(new HealthChangedSource(boss, -Weakening * boss.GetMaxHealth())
            {
                DrawText = false,
                PlayHitVFX = false,
                IgnoreDefence = true,
            });
        }
    }

    /// <summary>Counts what has to be read of a fight by hand, from its first second to its end.</summary>
    public void FollowWords(Meeting meeting, int seed, Tally tally)
    {
        const int Busy = 4;
        Begin(meeting, seed);
        var signs = new SignMeasure(game);
        foreach (float time in Looks(PlayByHand(seed), () => IsOver))
            if (signs.CountTexts(tally) >= Busy) Save(meeting, seed, $"{time:00.0}");
    }

    /// <summary>Saves one frame, from when the first blows are announced. The squad has a summon, so that all controls are there.</summary>
    public void Picture(Meeting meeting, int seed)
    {
        const int Lasting = 4000; // or full supercharges end most fights before
        game.Service<SummonService>().SetPlayerSummon(game.Service<SummonService>().GetAllSummonAbilities().First());
        Begin(meeting with { Power = Lasting }, seed);
        game.For(5);
        WaitForFigures();
        _pixels!.Capture().Save(Path.Combine(folder!, $"{meeting.Room.Replace('/', '-')}.png"));
    }

    /// <summary>Saves how the squad cheers at a beaten boss, and how it stands there for the talk after that.</summary>
    public void PictureTalk(Meeting meeting, int seed)
    {
        const float Longest = 20;
        Begin(meeting, seed, game.Asset<DialogueGraph>($"dialogues/{meeting.Realm.Split('-')[^1]}-afterword"));
        game.For(4 + seed % 5);
        WaitForSummon();
        var boss = FindBoss();
        while (!boss.IsDead) // a great one gets up again
        {
            boss.ModifyHealth(new HealthChangedSource(boss, -boss.GetMaxHealth()) { IgnoreDefence = true, IgnoreEvasion = true });
            game.For(0.5f);
        }
        game.Until(() => game.Service<EncounterService>().IsEventComplete, Longest);
        game.For(LastWords);
        Save(meeting, seed, "cheers");
        game.Until(() => game.Service<DialogueService>().IsTalking, Longest);
        game.For(1);
        Save(meeting, seed, "talks");
    }
}
