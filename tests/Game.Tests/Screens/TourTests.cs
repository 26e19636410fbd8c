using Engine.Ui;
using Talvik.Screens.Widgets;
using Tours;

namespace Game.Tests.Screens;

public class TourTests
{
    public static TheoryData<string> Names => [.. Tour.All.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void No_text_is_cut_or_overlaps_or_shows_an_id_in_any_state_and_window(string tour)
    {
        using var play = Play.Boot();
        List<string> faults = [];
        Tour.All[tour](play, Proofread).Walk();
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // The many stops that differ only in their words are read in one window, and without waiting for what pops in late.
        void Proofread(string stop)
        {
            bool isVariant = stop.StartsWith(Tour.VariantPrefix, StringComparison.Ordinal);
            play.For(isVariant ? 0.35f : Tour.RestTime);
            List<TextFault> found = isVariant ? play.Ui.Proofread() : play.Ui.ProofreadAtAllSizes();
            faults.AddRange(found.Select(fault => $"{stop}: {fault}"));
            if (!isVariant) faults.AddRange(MuteButtons().Select(button => $"{stop}: {button.Object} ignores a press"));
        }
    }

    /// <summary>Grey, and without a shake to say so.</summary>
    private static IEnumerable<Button> MuteButtons() => GameUi.Current.Canvases
        .SelectMany(static canvas => canvas.Object.GetAllBelow<Button>())
        .Where(static button => button is { Interactable: false, Object.ActiveInScene: true } && button.Object.Get<Refusal>() == null);
}
