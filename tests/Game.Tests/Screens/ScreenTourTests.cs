/*
 * Takes a single courtyard game through its screens and gathers the faults met on the way, so that
 * one run reports them together instead of stopping at the first. The tour calls back with the
 * name of a state; the callback proofreads the text, looks for mute buttons, and puts that name
 * before each fault. The list is judged only after the last walk.
 */
using Engine.Ui;
using Game.Tests.Economy;
using Talvik.Screens.Widgets;

namespace Game.Tests.Screens;

public class ScreenTourTests
{
    [Fact]
    public void Every_text_can_be_read_and_every_grey_button_answers_however_poor_or_rich_the_player_is()
    {
        using var play = Spending.Courtyard();
        List<string> faults = [];
        var tour = new ScreenTour(play, state =>
        {
            faults.AddRange(play.Ui.ProofreadAtAllSizes().Select(static fault => fault.ToString())
                .Concat(MuteButtons().Select(static button => $"{button.Object} does not answer a press"))
                .Where(static fault => !fault.Contains("screens/signs/") && !fault.Contains("screens/screen/")) // the courtyard behind
                .Select(fault => $"{state}: {fault}"));
        });

        tour.Lockers();
        tour.Newcomers();
        tour.Shop();
        tour.Lab();
        tour.KitBag();
        tour.Bench();
        tour.Challenges();
        tour.Gift();
        tour.Tower();
        tour.Menus();
        tour.Lessons();
        tour.Dialogues();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// One flag that is off is enough to make a visible button grey; a Refusal on the same object
    /// is what clears it.
    /// </summary>
    private static IEnumerable<Button> MuteButtons() => GameUi.Current.Canvases
        .SelectMany(static canvas => canvas.Object.GetAllBelow<Button>())
        .Where(static button =>
            button.Object.ActiveInScene && !(button.Interactable && button.Enabled) && button.Object.Get<Refusal>() == null);
}
