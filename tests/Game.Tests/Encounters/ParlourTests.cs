/*
 * Plays the dungeon scene for up to a minute and writes its state to the error stream every half
 * second: the room, the party and the enemies with their positions and health.
 */
using Talvik.Combat;
using Talvik.Encounters;
using Talvik.Parties;

namespace Game.Tests.Encounters;

public class ParlourTests
{
    [Fact]
    public void Debug()
    {
        using var play = Play.Scene("dungeon");
        var party = play.Service<IPartyService>();
        var room = play.Service<EncounterService>();
        var combat = play.Service<CombatService>();
        // 120 steps of half a second make 60 seconds of play.
        for (int i = 0; i < 120; i++)
        {
            play.For(0.5f);
            var o = Console.Error;
            o.WriteLine($"t={i * 0.5f} room={room.CurrentEncounterValue?.Name} inEvent={room.InEvent} pose={party.PartyTransform.Position} enemies={combat.AllEnemies.Length}/{combat.ActiveEnemies.Length}");
            foreach (var m in party.LocalPlayerPartyValue?.Members ?? []) o.WriteLine($"   {m.Object.Name} {m.Transform.Position} hp={m.Stats.Health}");
            foreach (var m in combat.AllEnemies) o.WriteLine($"      {m.Name} {m.Transform.Position} hp={m.Health}");
            // The first problems end the run, with at most three of them printed after the state
            // in which they arose.
            if (play.Problems.Count > 0) { o.WriteLine(string.Join("\n", play.Problems.Take(3))); break; }
        }
    }
}
