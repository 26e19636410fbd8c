using R3;
using Talvik.Common.Data;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Tutorials;

namespace Game.Tests;

/// <summary>Short ways to give lessons, and to follow them.</summary>
internal static class Teaching
{
    public static T Now<T>(this Observable<T> stream)
    {
        T value = default!;
        stream.Take(1).Subscribe(latest => value = latest).Dispose();
        return value;
    }

    public static FtueService Lessons(this Play play) => play.Service<FtueService>();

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
