/*
 * Plays the same scene twice, with the card pressed early and late in a foe's great blow, and
 * compares the sound and the height of the throw. Stop sets up one tank and one foe, starts the
 * blow by hand, presses the key and then watches until the blow has ended and half a second
 * beyond.
 */
using Engine.Sound;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Roster;

namespace Game.Tests.Presentation;

/// <summary>What players hear and see of a card that they press.</summary>
public class PressTests
{
    [Fact]
    public void A_press_is_heard_at_once_and_throws_back_whom_it_stops_the_harder_the_later()
    {
        var (early, late) = (Stop(isLate: false), Stop(isLate: true));
        Assert.Equal(("blow-stopped", "blow-stopped-late"), (early.Sound, late.Sound));
        Assert.True(early.Height > 0.1f && late.Height > 1.3f * early.Height, $"{early.Height} {late.Height}");
    }

    /// <summary>By a card that hurts nobody.</summary>
    private static (float Height, string Sound) Stop(bool isLate)
    {
        using var play = Play.Scene("room");
        var combat = play.Service<CombatService>();
        play.Until(() => combat.ActiveEnemies.Length > 0, seconds: 15);
        var hero = play.Party().Members[0];
        hero.Config.Role = CharacterRole.Tank;
        hero.AbilitySet.SetActionList([hero.Config.Attacks[0], play.Asset<Ability>("abilities/dom/drum-roll")]);
        // With the room's own enemies down, no other foe can start a blow or be stopped and mix
        // its sounds into what is heard.
        foreach (var other in combat.ActiveEnemies) other.Fell();
        var foe = play.Foe("creaky-chair", hero.Transform.Position + 2 * Vector3.UnitX);
        foe.IgnoreDamage = true;
        play.For(2); // until it stands
        var blow = GreatBlows.Of(foe).First();
        blow.StartChannelling(hero.Stats);
        // For the early press the condition holds at once and no time is spent; the late one waits
        // until the blow counts as late.
        play.Until(() => !isLate || GreatBlows.IsLate(blow), seconds: 4);
        play.Press("<Keyboard>/1");
        play.For(0.1f);
        Assert.Contains($"{hero.Config.Id}-ready", Heard());
        play.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 2);
        float height = 0;
        string sound = "";
        for (float time = 0; time < 0.5f; time += 1 / 60f)
        {
            play.For(1 / 60f);
            height = MathF.Max(height, BlowMotion.Of(foe)!.Transform.LocalPosition.Y);
            // The last match is kept when nothing plays any more, as the clip may end before the
            // half second does. Both expected names share this beginning.
            sound = Heard().FirstOrDefault(static name => name.StartsWith("blow-stopped", StringComparison.Ordinal)) ?? sound;
        }
        return (height, sound);

        IEnumerable<string> Heard() => play.Loop.Scenes.FindAll<AudioSource>().Where(static source => source.IsPlaying).Select(static source => source.Clip!.Sound);
    }
}
