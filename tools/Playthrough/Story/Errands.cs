using Engine.Ui;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>
/// Follows the badges of the courtyard: opens buildings, claims what is due, keeps the lab busy, and tries the tower once.
/// </summary>
internal sealed class Errands(Sitting game, Hands hands, Player player)
{
    private const int PotionsWanted = 5, FloorsTried = 10;

    private bool _hasClimbed;

    /// <summary>A Health Potion was wanted at the last visit to the lab, and could not be brewed.</summary>
    public bool LacksIngredients { get; private set; }

    /// <summary>Begins and ends in the courtyard, as all errands do.</summary>
    public void CollectAll()
    {
        while (hands.All("signs/bubble").Find(static label => Shows(label, "words/ready")) is { } building)
        {
            player.Use(building);
            player.GoHome();
        }
        Visit("signs/nameplate", "level-track/back", () => ClaimAll("level-track/claim", "level-track/back"));
        TakeGift();
        CollectChallenges();
        if (Building("Locker Hall") is { } hall && Shows(hall, "badge")) OpenFreeLocker(hall);
        if (Building("Potion Lab") is { } lab) Brew(lab);
        if (!_hasClimbed && Building("Clock Tower") is { } tower) Climb(tower);
    }

    public void CollectChallenges() => Visit("stickers/challenges", "challenges/back", () =>
    {
        ClaimAll("challenges/claim", "challenges/back");
        while (hands.All("challenges/week/stage").Find(static stage => Shows(stage, "ready")) is { } prize)
        {
            player.Use(prize);
            player.Await("challenges/back");
        }
    });

    /// <summary>The label of a building that is open.</summary>
    public Control? Building(string name) =>
        hands.All("signs/bubble").Find(label => Shows(label, "words/open") && game.Ui.Read(label.Object).Contains(name));

    private void Visit(string door, string exit, Action inside)
    {
        if (hands.Find(door) is not { } button || !Shows(button, "badge")) return;
        player.Use(button);
        player.Await(exit);
        inside();
        player.GoHome(quiet: Player.Glance);
    }

    /// <summary>The calendar hands the gift over and closes by itself.</summary>
    private void TakeGift()
    {
        if (hands.Find("stickers/gift") is not { } sticker || !Shows(sticker, "badge")) return;
        player.Use(sticker);
        player.Wait(2);
        player.GoHome();
    }

    private void ClaimAll(string claim, string exit)
    {
        while (hands.All(claim).Find(static button => button.IsUsable) is { } next)
        {
            player.Use(next);
            player.Wait(0.5); // a note drops off the board before it pays
            player.Await(exit);
        }
    }

    private void OpenFreeLocker(Control hall)
    {
        player.Use(hall);
        player.Await("lockers/back");
        hands.Click("lockers/free/open");
        player.Use("lockers/back");
        player.GoHome(quiet: Player.Glance);
    }

    private void Brew(Control lab)
    {
        LacksIngredients = false;
        player.Use(lab);
        player.Await("lab/back");
        while (hands.All("lab/burner").Find(static burner => Shows(burner, "ready")) is { } done)
        {
            player.Use(done);
            player.Await("lab/back");
        }
        var recipe = hands.All("lab/recipes/recipe").Find(card => game.Ui.Read(card.Object).Contains("Health"));
        if (recipe != null && Held(recipe) < PotionsWanted && hands.All("lab/burner").Exists(static burner => Shows(burner, "empty")))
        {
            player.Use(recipe);
            player.Await("lab/back");
            LacksIngredients = !hands.Click("lab/brew");
        }
        player.GoHome(quiet: Player.Glance);
    }

    private int Held(Control recipe) =>
        int.TryParse(string.Concat(game.Ui.Read(recipe.Object).Where(char.IsDigit)), out int bottles) ? bottles : 0;

    /// <summary>Goes up until the first defeat.</summary>
    private void Climb(Control tower)
    {
        _hasClimbed = true;
        for (int floor = 1; floor <= FloorsTried; floor++)
        {
            player.Use(Building("Clock Tower") ?? tower);
            player.Await("tower/start");
            if (!game.Ui.Read("tower/stage/clock").Split(' ').Contains($"{floor}")) break;
            player.Use("tower/start");
            player.GoHome();
        }
        player.GoHome(quiet: Player.Glance);
    }
}
