/*
 * Steers the screens between the courtyard and the start of a run. Welcome edits the squad when
 * the album shows unknown heroes, and SetOut picks a realm, takes the offered swap, fills empty
 * slots and presses play. Both go through OpenPreview, which starts from home and chooses a realm
 * afresh. Squad is kept by hand from what was pressed, and Coach reads it to decide whom to train.
 */
using Talvik.Squad;
using Talvik.Worlds;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>Chooses the realm with the lowest quest, and whom and what to take there.</summary>
internal sealed class Departure(Hands hands, Player player, Random random)
{
    private const int SquadSize = 5;
    private const float Wanders = 0.1f, SwapsHeroes = 0.3f;
    private const string Roster = "squad/roster-card/card";

    private readonly HashSet<string> _known = [];

    /// <summary>The names of the heroes in the squad, as last seen.</summary>
    public List<string> Squad { get; private set; } = [];

    private IEnumerable<SquadMemberSelectionPanelModel> Cards =>
        hands.All(Roster).Select(Shown<SquadMemberSelectionPanelModel>).OfType<SquadMemberSelectionPanelModel>();

    /// <summary>A newcomer joins while there is room, and later may take the slot of the weakest of the same role.</summary>
    public void Welcome(List<string> heroes)
    {
        // On the first call with heroes nobody is known yet, so the editor opens and Squad gets
        // its first names.
        if (_known.IsSupersetOf(heroes)) return;
        OpenPreview();
        player.Use("preview/edit");
        player.Await("squad/confirm");
        foreach (var newcomer in Cards.Where(card => !card.Selected && !_known.Contains(card.Character.Name)).ToList())
        {
            var rival = Cards.Where(card => card.Selected && card.Character.Role == newcomer.Character.Role)
                .MinBy(static card => card.Character.PowerLevel);
            // In a full squad a draw of 0.2 takes the rival out and leaves four, so the next line
            // lets the newcomer in. A draw of 0.5 changes nothing, and the newcomer, known from
            // then on, gets no second chance here.
            if (IsFull() && rival != null && random.NextDouble() < SwapsHeroes) Toggle(rival);
            if (!IsFull()) Toggle(newcomer);
        }
        // Read before confirming, while the cards are still on the screen. Squad and _known change
        // only at the end, so a visit broken off earlier is repeated by the next call.
        List<string> chosen = [.. Cards.Where(static card => card.Selected).Select(static card => card.Character.Name)];
        hands.Click("squad/confirm");
        Squad = chosen;
        _known.UnionWith(heroes);

        bool IsFull() => Cards.Count(static card => card.Selected) == SquadSize;
    }

    public void SetOut()
    {
        OpenPreview();
        TakeAdvice();
        Pack("preview/summon", "summons/pennant", "summons/done");
        Pack("preview/potion", "kit-bag/owned-potion", "kit-bag/confirm");
        player.Use("preview/play");
        // Cleared only after play was pressed, so the wish outlasts an attempt that is broken off
        // before.
        player.WantsAnEasyRun = false;
    }

    private void TakeAdvice()
    {
        // The swap is read before the press, and then repeated in Squad by name, so that the list
        // stays right without opening the editor.
        if (hands.Find("preview/swap") is not { } offer || Shown<SquadRatingModel>(offer)?.Swap is not { } swap) return;
        player.Use(offer);
        Squad = Squad.ConvertAll(name => name == swap.Leaves.Name ? swap.Comes.Name : name);
    }

    private void Toggle(SquadMemberSelectionPanelModel hero)
    {
        // Looks the card up again by name, as earlier presses may have changed the roster. The
        // same press selects and deselects.
        player.Use(hands.All(Roster).First(card => Shown<SquadMemberSelectionPanelModel>(card)?.Character.Name == hero.Character.Name));
        player.Await("squad/confirm");
    }

    /// <summary>Fills an empty slot with the first that can be had, if the badge says that there is something.</summary>
    private void Pack(string slot, string entries, string confirm)
    {
        if (hands.Find(slot) is not { } button || !Shows(button, "empty") || !Shows(button, "badge")) return;
        player.Use(button);
        player.Await(confirm);
        // If all entries are locked, nothing is picked and the screen is just confirmed.
        if (hands.All(entries).Find(static entry => !Shows(entry, "lock")) is { } first) player.Use(first);
        player.Use(confirm);
        player.Await("preview/play");
    }

    private void OpenPreview()
    {
        player.GoHome(quiet: Player.Glance);
        player.Use("tabs/realms");
        player.Await("selection/card");
        var open = hands.All("selection/card").FindAll(static card => Shown<WorldSelectPanelModel>(card) is { Locked: false });
        var unfinished = open.FindAll(static card => Shown<WorldSelectPanelModel>(card)!.Quest.HasQuest);
        // Needs at least one unlocked realm. An easy run takes the first; with no quest left it is
        // the last. Otherwise one time in ten it is any realm with a quest, else the one with the
        // lowest level: of 3, 1 and 2, the 1.
        var chosen = player.WantsAnEasyRun ? open[0]
            : unfinished.Count == 0 ? open[^1]
            : random.NextDouble() < Wanders ? unfinished[random.Next(unfinished.Count)]
            : unfinished.MinBy(static card => Shown<WorldSelectPanelModel>(card)!.EvolutionLevel)!;
        player.Use(chosen);
        player.Await("preview/play");
    }
}
