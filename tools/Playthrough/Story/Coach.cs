/*
 * Spends what the player owns between two runs by pressing through the album, the hero pages and
 * the shop. Train leads the way: gems first, then new squad members, then a loop of ranks and
 * levels until neither gets any further, and skill points last. The dictionary _heldBack outlives
 * a visit: RaiseTheLowest enters heroes who stand at their level cap, and RankUpAnybody and the
 * next SpendGems act on it. Departure owns the list of who is in the squad.
 */
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Squad;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>Grows the squad in the album: gems go into ranks and lockers, coins into the lowest of the five, points into skills.</summary>
internal sealed class Coach(Hands hands, Player player, Shopper shopper, Departure departure, Random random)
{
    private const string Cards = "collection/album-card", StarLocker = "Star Locker";
    private const int StarPrice = 50;
    private const float HasAWhim = 0.3f, HoldSeconds = 1;

    private readonly bool _isThrifty = random.Next(3) > 0;

    /// <summary>The pages of those of the squad who need a rank before they can rise, by their names.</summary>
    private readonly Dictionary<string, CharacterUpgradeScreenModel> _heldBack = [];

    /// <summary>Gems that are kept for revives.</summary>
    private int GemsKept => _isThrifty || player.HasEverLost ? 40 : 0;

    /// <summary>
    /// Reads the cards on the screen anew at each enumeration, so the album has to be open whenever
    /// this or Squad is used.
    /// </summary>
    private IEnumerable<SquadMemberSelectionPanelModel> Heroes =>
        hands.All(Cards).Select(Shown<SquadMemberSelectionPanelModel>).OfType<SquadMemberSelectionPanelModel>()
            .Where(static card => !card.Character.Locked);

    private IEnumerable<SquadMemberSelectionPanelModel> Squad => Heroes.Where(card => departure.Squad.Contains(card.Character.Name));

    public void Train()
    {
        SpendGems();
        OpenAlbum();
        // The names are read before Welcome is entered, because it may leave the album for the
        // squad editor.
        departure.Welcome([.. Heroes.Select(static card => card.Character.Name)]);
        if (random.NextDouble() < HasAWhim) IndulgeSomebodyElse();
        // The order matters: RankUpAnybody opens the album, and RaiseTheLowest reads the cards
        // without opening it. A rank also lifts a hero out of _heldBack, so that levels can
        // follow.
        while (RankUpAnybody() || RaiseTheLowest())
        {
        }
        OpenAlbum();
        // Copied into a list first, since Teach leaves the album whose cards are being read.
        foreach (string hero in Squad.Where(static card => card.Cta.Count > 0).Select(static card => card.Character.Name).ToList())
            Teach(hero);
        player.GoHome(quiet: Player.Glance);
    }

    private void SpendGems()
    {
        // Uses pages stored by an earlier visit, so the first visit buys no diploma. With 40 gems
        // kept, a purchase needs 90 in hand; with none kept, 50.
        if (_heldBack.Values.FirstOrDefault()?.AlternativeRankUpItems?.Name is { } diploma)
            while (shopper.Buy(diploma, price => price.Owned - GemsKept >= StarPrice))
            {
            }
        // A ticket, or gems.
        while (shopper.OpenLocker(StarLocker, price => price.Required == 1 || price.Owned - GemsKept >= price.Required))
        {
        }
    }

    private void OpenAlbum()
    {
        if (hands.Find(Cards) != null) return;
        if (!hands.Click("hero/back"))
        {
            player.GoHome(quiet: Player.Glance);
            player.Use("tabs/heroes");
        }
        player.Await(Cards);
    }

    private CharacterUpgradeScreenModel OpenPage(string hero)
    {
        OpenAlbum();
        player.Use(hands.All(Cards).First(card => Shown<SquadMemberSelectionPanelModel>(card)?.Character.Name == hero));
        return Shown<CharacterUpgradeScreenModel>(player.Await("hero/back"))!;
    }

    private void IndulgeSomebodyElse()
    {
        OpenAlbum();
        if (Heroes.Except(Squad).ToList() is not [_, ..] others) return;
        OpenPage(others[random.Next(others.Count)].Character.Name);
        for (int levels = 0; levels < 3 && hands.Click("hero/level-up"); levels++) player.Await("hero/back");
    }

    /// <summary>Diplomas are kept for those who are held back.</summary>
    private bool RankUpAnybody()
    {
        OpenAlbum();
        // Tokens in hand are enough for any hero, but one who is short of them is ranked up only
        // when held back.
        var ready = Heroes.FirstOrDefault(card =>
            card.CanRankUp && (card.Tokens >= card.NextRankCost || _heldBack.ContainsKey(card.Character.Name)));
        if (ready is not { Character.Name: var hero }) return false;
        OpenPage(hero);
        player.Use("hero/rank-up");
        player.Use("rank-up/confirm");
        player.Await("hero/back");
        _heldBack.Remove(hero);
        return true;
    }

    /// <returns>False when the coins are used up.</returns>
    private bool RaiseTheLowest()
    {
        foreach (string gone in _heldBack.Keys.Except(departure.Squad).ToList()) _heldBack.Remove(gone);
        if (Squad.Where(card => !_heldBack.ContainsKey(card.Character.Name)).MinBy(static card => card.Character.Level) is not { } lowest)
            return OpenLockerOfClique();
        var page = OpenPage(lowest.Character.Name);
        // The hero was filtered by _heldBack above, so TryAdd succeeds and its true sends the loop
        // round again, to try a rank-up or the next lowest.
        if (page.Character.Level >= page.LevelCap) return _heldBack.TryAdd(lowest.Character.Name, page);
        if (hands.Click("hero/level-up"))
        {
            player.Await("hero/back");
            return true;
        }
        // The largest cost is taken for the coins. With 500 of 400 coins but 3 of 10 of an item,
        // that item is fetched for coins; with too few coins the loop ends.
        var coins = page.LevelUpCost.MaxBy(static cost => cost.Required)!;
        return coins.Owned >= coins.Required
            && shopper.Fetch(page.LevelUpCost.First(static cost => cost.Owned < cost.Required).ItemName, coins);
    }

    private bool OpenLockerOfClique()
    {
        // Drops the last letter of the element's name, so "Knights" would give "Knight Locker".
        // Pages without a next rank are left out.
        var waiting = _heldBack.Values.Where(static page => page.NextRankCost != null).ToList();
        return waiting.Count > 0
            && shopper.OpenLocker($"{waiting[random.Next(waiting.Count)].Character.Element.Name[..^1]} Locker", static _ => true);
    }

    private void Teach(string hero)
    {
        OpenPage(hero);
        if (!hands.Click("hero/skill-tree")) return;
        // Points go to the skills in this order, each until Learn fails, so a later skill gets
        // only what the earlier ones leave.
        foreach (string skill in (string[])["supercharge", "passive-1", "passive-2", "modifier"])
            while (Learn(skill))
            {
            }
        player.Use("skill-tree/back");
        player.Await("hero/back");
    }

    private bool Learn(string skill)
    {
        if (Shown<SkillTreeModel>(player.Await("skill-tree/back")) is not { AvailablePoints: > 0 }) return false;
        player.Use($"skill-tree/{skill}");
        var close = player.Await("panel/close");
        // The button has to be held for a second. The panel is closed whether or not that worked,
        // or the tree would stay covered for the next skill.
        bool learnt = hands.Click(hands.Find("skill-purchase/hold"), HoldSeconds);
        player.Wait(learnt ? 1 : 0);
        hands.Click(close);
        return learnt;
    }
}
