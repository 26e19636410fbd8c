/*
 * Checks which summons a player has unlocked and seen and which one is current, once through a
 * booted game with a restart and once on a service built by hand. The first test must fetch the
 * service again after Restart. The second gives it a database of two bare abilities and loads
 * saves into it directly.
 */
using R3;
using Talvik.Abilities;
using Talvik.Saves;
using Talvik.Summons;

namespace Game.Tests.Characters;

public class SummonServiceTests
{
    private readonly SummonAbility _first = new() { Guid = Guid.NewGuid() }, _second = new() { Guid = Guid.NewGuid() };

    [Fact]
    public void A_summon_is_new_until_it_is_seen_and_outlasts_a_restart()
    {
        using var play = Play.Boot();
        var summons = play.Service<SummonService>();
        var bear = play.Asset<SummonAbility>("summons/mascot-bear");
        var told = new List<SummonState>();
        using var watch = summons.ObserveSummonState(bear).Subscribe(told.Add);

        Assert.True(summons.UnlockSummon(bear, updateSave: false));
        // A repeated unlock returns false and tells observers nothing: told ends with three
        // entries, the state at subscription, then unlocked, then seen.
        Assert.False(summons.UnlockSummon(bear, updateSave: false));
        summons.SetPlayerSummon(bear);
        summons.MarkSummonsAsSeen(updateSave: false);
        // Comes after MarkSummonsAsSeen, so the locker stays unseen. With updateSave true it also
        // has to carry the bear's seen mark, set before without a save, over the restart.
        summons.UnlockSummon(play.Asset<SummonAbility>("summons/walking-locker"), updateSave: true);
        Assert.Equal([new(false, false), new(true, false), new(true, true)], told);

        play.Restart();
        summons = play.Service<SummonService>();
        Assert.Equal([new(true, true), new(false, false), new(true, false)], summons.AllSummonStates.Values);
        Assert.Equal("Mascot Bear", summons.PlayerSummon?.Name);
    }

    [Fact]
    public void A_save_overrides_the_beginning_and_may_name_summons_that_are_gone()
    {
        var database = new SummonAbilitiesDatabase();
        database.GetAllContents().AddRange(_first, _second);
        var summons = new SummonService(database, [_first], _first);

        // Two ids here belong to nothing in the database and must be passed over. The entry for
        // _first leaves Unlocked at false, which beats its place in the starting list.
        summons.LoadSaveData(new SaveData
        {
            Summons = new()
            {
                CurrentSummon = Guid.NewGuid(),
                SummonStates = [new() { Id = Guid.NewGuid(), Unlocked = true }, new() { Id = _first.Guid }]
            },
        });
        Assert.All(summons.AllSummonStates.Values, static state => Assert.False(state.Unlocked));
        Assert.Null(summons.PlayerSummon);

        summons.LoadSaveData(new SaveData());
        Assert.Equal([new(true, true), SummonState.Default], summons.AllSummonStates.Values);
        Assert.Same(_first, summons.PlayerSummon);
    }
}
