/*
 * Lets a dungeon run for eight seconds to show that mana stays untouched, then turns on auto play
 * and waits for it to drop.
 */
using Talvik.Settings;

namespace Game.Tests.Combat;

public class AutoPlayTests
{
    [Fact]
    public void Heroes_spend_their_mana_by_themselves_once_the_player_turns_on_auto_play()
    {
        using var play = Play.Scene("dungeon");
        var party = play.Party();
        float mana = party.Mana;
        play.For(8);
        Assert.Equal(mana, party.Mana);

        play.Service<SettingsService>().SetAutoPlayActive(true);
        play.Until(() => party.Mana < mana, seconds: 12);
    }
}
