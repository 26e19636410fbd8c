using R3;
using Talvik.Common.Data;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.Tutorials;

namespace Game.Tests;

/// <summary>What tests of the story do to a game, and what they see of it.</summary>
internal static class Teaching
{
    public static T Now<T>(this Observable<T> stream)
    {
        T value = default!;
        stream.Take(1).Subscribe(latest => value = latest).Dispose();
        return value;
    }

    public static FtueService Lessons(this Play play) => play.Service<FtueService>();

    public static Character Hero(this Play play, string name) =>
        play.Service<IPartyService>().LocalPlayerPartyValue!.Members.Single(member => member.Config.Name == name);

    /// <param name="at">Left out, it stands beside those who are there.</param>
    public static BaseStats Foe(this Play play, string name, Vector3? at = null, int power = 200)
    {
        var combat = play.Service<CombatService>();
        var foe = combat.CreateEnemy(play.Asset<EnemyConfig>($"foes/{name}"), power, at ?? new Vector3(2 * combat.AllEnemies.Length, 0, 3),
            Quaternion.Identity, parent: null, isActive: true);
        play.Frame();
        return foe;
    }

    public static void Change(this BaseStats fighter, float health, BaseStats? by = null) =>
        fighter.ModifyHealth(new HealthChangedSource(by, health) { IgnoreDefence = true, IgnoreEvasion = true, Resurrect = health > 0 });

    public static void Fell(this BaseStats fighter, BaseStats? by = null) => fighter.Change(-1e6f, by);

    public static DialogueGraph Lines(EntityConfig? speaker, params string[] texts) => new()
    {
        Nodes = [.. texts.Select((text, i) => new DialogueNode
        {
            ID = SerializableGuid.FromWritten($"#{i}"),
            ConnectingIDs = i + 1 < texts.Length ? [SerializableGuid.FromWritten($"#{i + 1}")] : [],
            IsStartingNode = i == 0,
            Speaker = speaker,
            Text = text,
        })],
    };

    /// <summary>Begins a lesson of these steps in place of all authored ones.</summary>
    public static void Teach(this Play play, params AbstractTutorialStepObjective[] steps)
    {
        var (known, config) = (play.Service<TutorialsDatabase>().GetAllContents(), play.Service<IConfigService>());
        config.UpsertConfig(new TutorialConfig());
        known.Clear();
        known.Add(new TutorialDefinition { Id = Guid.NewGuid().ToString(), Trigger = new AutoTutorialTrigger(), StepObjectives = steps });
        play.Lessons().SetAssetsInitialised(true);
        config.UpsertConfig(new TutorialConfig { TutorialsEnabled = true });
        play.For(0.2f);
    }

    /// <summary>Switches lessons on with nothing left to teach, so that the helpers of quests are at work.</summary>
    public static void AllowHelpers(this Play play) => play.Teach(new AwardInventoryItemStep());

    public static bool IsTeaching(this Play play) => play.Lessons().ActiveTutorial != null;

    /// <summary>Clicks where the finger points, as soon as there is one.</summary>
    public static void TapFinger(this Play play)
    {
        play.Until(() => play.Lessons().FingerPointer != null, seconds: 20);
        play.For(0.1f);
        play.Ui.ClickAt(play.Lessons().FingerPointer!.TargetScreenRect.Middle);
        play.For(0.1f);
    }
}
