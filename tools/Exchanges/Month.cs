/*
 * Play takes random steps until the game's clock has passed the given days: exchanges through
 * Customer, changes of the clock, and restarts. The steps for the free locker and the slots
 * predict the result from _freeLockerReady and _brews, compare it with what the game did, and then
 * update these fields. Expect throws at the first difference, and Count gathers the tally for the
 * summary. A final leap, one more free locker and a restart end the run.
 */
using Talvik.Counters;
using Talvik.Gacha;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Time;

namespace Exchanges;

/// <summary>
/// Days of play in memory, with restarts and a clock that runs, leaps and is set back. Beside the game it keeps its own
/// account of the free locker and the brews, and throws when the two differ.
/// </summary>
public sealed class Month
{
    private readonly WindowlessGame _game;
    private readonly Customer _customer;
    private readonly Random _random;
    /// <summary>
    /// By slot index. An entry stays after its brew is ready, until the potion is claimed.
    /// </summary>
    private readonly Dictionary<int, (string Potion, DateTime Start, DateTime Ready)> _brews = [];
    private readonly SortedDictionary<string, int> _tally = [];
    /// <summary>
    /// Starts at the earliest possible date, so the first free locker counts as due at once.
    /// </summary>
    private DateTime _freeLockerReady;

    private Month(WindowlessGame game, int seed) => (_game, _customer, _random) = (game, new Customer(game), new Random(seed));

    private DateTime Now => _game.Service<TimeService>().Now;
    private TimeSpan FreeLockerWait => TimeSpan.FromSeconds(_game.Asset<TimedGachaContainerDefinition>("lockers/free").RechargeTime);

    /// <returns>How often each thing happened.</returns>
    public static string Play(string content, int days, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        game.BootUp();
        var month = new Month(game, seed);
        month._customer.Inherit();
        // The end is fixed once, so a clock that is set back makes the play longer.
        for (var end = month.Now.AddDays(days); month.Now < end; game.Frame()) month.Step();

        month.Pass(TimeSpan.FromDays(3650));
        month.OpenFreeLocker();
        month.Restart();
        return $"{days} days: " + string.Join(", ", month._tally.Select(entry => $"{entry.Value} {entry.Key}"));
    }

    private void Step()
    {
        // Each bound includes those above it, so a step's share is the gap between them: slots get
        // 110 - 60 = 50 of 200 draws, and restarts the last 3.
        switch (_random.Next(200))
        {
            case < 30: OpenFreeLocker(); break;
            case < 60: Brew(); break;
            case < 110: UseSlot(_random.Next(_customer.Slots.Count)); break;
            case < 118: Count("lockers bought", () => _customer.BuyLocker(_random)); break;
            case < 126: Count("offers bought", () => _customer.BuyOffer(_random)); break;
            case < 134: Count("jobs crafted", () => _customer.Craft(_random)); break;
            case < 180: Pass(TimeSpan.FromSeconds(_random.Next(400))); break;
            case < 195: Pass(TimeSpan.FromMinutes(_random.Next(300))); break;
            case < 197: Count("clocks set back", () => Pass(TimeSpan.FromMinutes(-_random.Next(600)))); break;
            default: Restart(); break;
        }
    }

    private void OpenFreeLocker()
    {
        // Must be read before the visit, as must the counter, because the opening changes both.
        bool isDue = Now >= _freeLockerReady;
        int opened = _customer.Counter(TrackerKeyConstants.OpenLockerAny);
        _customer.InLockerHall(hall => hall.FreePull);
        Expect(_customer.Counter(TrackerKeyConstants.OpenLockerAny) - opened == (isDue ? 1 : 0),
            "the free locker opens exactly when it is due");

        if (isDue) _freeLockerReady = Now + FreeLockerWait;
        Count(isDue ? "free lockers" : "free lockers refused");
    }

    private void Brew()
    {
        // Looked up before brewing, since the slot is no longer idle afterwards. With no idle slot
        // the brew is still tried, but nothing is entered in the account.
        int index = _customer.Slots.FindIndex(slot => slot.IsIdle);
        _customer.Brew(_random);
        if (index < 0) return;

        // Customer picks the recipe at random and does not tell which, so it is found by the
        // potion that now stands in the slot.
        var recipe = _game.Service<PotionRecipeDatabase>().GetAllContents().Find(recipe => recipe.Result == _customer.Slots[index].Result);
        // TryAdd fails if the account still has a brew in this slot, so this also catches a slot
        // that the game freed too early.
        Expect(recipe != null && _brews.TryAdd(index, (recipe.Result.Id, Now, Now.AddSeconds(recipe.BrewingTime))),
            "a brew begins in the first free slot");
        Count("brews");
    }

    private void UseSlot(int index)
    {
        // A copy of the amounts from before the click. Inherit gave some of every item, so each
        // potion is expected to have an entry here.
        var before = _customer.Inventory.Items(InventoryItemType.Potion).ToDictionary();
        _customer.InLab(lab => lab.CraftingSlots[index].OnClicked!.Invoke);
        var gained = _customer.Inventory.Items(InventoryItemType.Potion).Select(held => (held.Key.Id, held.Value - before[held.Key]))
            .Where(change => change.Item2 != 0).ToList();

        // The same click claims a ready brew and skips the wait of an unready one, so the account
        // decides which of the two must have happened.
        if (_brews.TryGetValue(index, out var brew) && Now >= brew.Ready)
        {
            Expect(gained.SequenceEqual([(brew.Potion, 1)]), "a ready brew gives its one potion");
            Count("claims", () => _brews.Remove(index));
            return;
        }

        Expect(gained.Count == 0, "a slot gives nothing before its brew is ready");
        // For a slot without an entry, brew is the default and its potion null, so nothing was
        // skipped. A skip only makes the brew ready: one due at 10:30 and clicked at 10:10 is
        // ready from 10:10, and the next click must give the potion.
        if (brew.Potion != null) Count("skips", () => _brews[index] = brew with { Ready = Now });
    }

    private void Pass(TimeSpan time)
    {
        var clock = _game.Service<TimeService>();
        clock.SetDebugTimeOffset(clock.DebugTimeOffset + time);
        if (time < TimeSpan.Zero) ShortenWaits();
    }

    /// <summary>Whatever began later than the clock says now has only just begun.</summary>
    private void ShortenWaits()
    {
        _game.Frame(); // in which the game notices
        // No wait may be longer than a full one from now. With a wait of an hour, a locker opened
        // at 12:00 is due at 13:00; if the clock goes back to 11:00, it is due at 12:00.
        if (_freeLockerReady > Now + FreeLockerWait) _freeLockerReady = Now + FreeLockerWait;
        // A brew keeps its length and moves as a whole: from 12:00 to 12:20 becomes 11:50 to 12:10
        // when the clock goes back to 11:50.
        foreach (var (index, brew) in _brews.Where(entry => entry.Value.Start > Now).ToList())
            _brews[index] = brew with { Start = Now, Ready = Now + (brew.Ready - brew.Start) };
    }

    private void Restart()
    {
        // Belongings holds points in time and not the waits that remain, so the string stays equal
        // however much time passes.
        string belongings = _customer.Belongings();
        _game.Restart(TimeSpan.FromMinutes(_random.Next(600)));
        Expect(_customer.Belongings() == belongings, "a restart changes nothing");
        Count("restarts");
    }

    private void Count(string what, Action? action = null)
    {
        action?.Invoke();
        _tally[what] = _tally.GetValueOrDefault(what) + 1;
    }

    private void Expect(bool holds, string rule)
    {
        if (!holds) throw new InvalidOperationException($"At {Now:O} it is not true that {rule}.");
    }
}
