using Talvik.Abilities;
using Talvik.Dialogue;
using Talvik.Host;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Story;
using Talvik.Squad;
using Talvik.Tutorials;

namespace Tours;

/// <summary>What is only read: settings, credits, the popups of lessons, every newcomer's arrival and every dialogue.</summary>
public sealed class StoryTour(WindowlessGame game, Action<string> look) : Tour(game, look)
{
    public override void Walk()
    {
        Look("settings", "screen/settings");
        Look("credits", "more/credits");
        Pass("credits/panel/close", "settings/panel/close");
        ReadLessons();
        GreetNewcomers();
        foreach (var dialogue in Every<DialogueGraph>()) Listen(dialogue);
    }

    private void ReadLessons()
    {
        var lessons = Game.Service<FtueService>();
        lessons.ShowComboFtuePopup();
        Look("combos-1");
        Look("combos-2", "panel/dismiss");
        Pass("panel/dismiss");
        lessons.ShowPostFtuePopup();
        Look("after-lessons");
        Pass("panel/dismiss");
        lessons.ShowEndGamePopup();
        Look("not-here-yet");
        Pass("panel/dismiss");
    }

    private void GreetNewcomers()
    {
        var (rewards, heroes) = (Game.Service<RewardService>(), Game.Service<CharacterService>().AllCharacters);
        Game.Service<SquadService>().SetSquadCharacters([.. heroes.Take(5)], updateSave: false); // so that somebody has to make room
        foreach (var hero in heroes)
        {
            rewards.ShowCharacterUnlockedScreen(hero, null);
            Game.For(1); // the buttons come last
            Look($"new-hero-{hero.Name}");
            Pass("new-hero/stage/continue");
        }
        foreach (var summon in Every<SummonAbility>())
        {
            rewards.ShowSummonUnlockedScreen(summon, null);
            Look($"new-summon-{Path.GetFileName(summon.AssetName)}");
            Pass("new-summon/stage/continue");
        }
    }

    /// <summary>Hears the lines that the first squad gets to hear. The first click on a line writes it out.</summary>
    private void Listen(DialogueGraph dialogue)
    {
        Game.Service<DialogueService>().SetDialogue(dialogue);
        Game.Frame();
        var box = Game.Ui.Get<DialogueScreenViewModel>("dialogue");
        for (int line = 1; box.Model != null; line++)
        {
            Game.Ui.Click("dialogue/continue");
            LookAtVariant($"line-{line}", dialogue);
            Game.Ui.Click("dialogue/continue");
        }
    }
}
