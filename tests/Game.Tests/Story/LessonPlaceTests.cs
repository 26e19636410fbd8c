/*
 * Starts a real fight in a given room, shows every small dialogue over it, and compares rectangles
 * on the screen: no piece of the dialogue panel may overlap a visible sign, a hero's card or a
 * living fighter.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Rendering;
using Engine.Ui;
using Fights;
using Talvik.Common.UI;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Stats;

namespace Game.Tests.Story;

/// <summary>Where the lines of a lesson lie is authored; where the fight is that they speak of is not.</summary>
public class LessonPlaceTests
{
    /// <summary>
    /// The order matters, because a case takes its heroes from the front: 3 gives bruna, pim and
    /// odell.
    /// </summary>
    private static readonly string[] Squad = ["bruna", "pim", "odell", "rook", "kez"];

    [Theory]
    [InlineData("haunted-house/landlord", "throne", 3)]
    [InlineData("crypt/full-band", "vault", 4)]
    [InlineData("wild-desert/full-sandpit", "fight", 5)]
    public void No_line_about_a_fight_lies_on_a_sign_a_fighter_or_a_card(string fight, string room, int heroes)
    {
        using var game = new FightGame(Play.Content);
        game.EnterRun(new EncounterConfig
        {
            Scene = game.Asset<SceneTemplate>($"scenes/rooms/{fight.Split('/')[0]}/{room}"),
            Event = game.Asset<EncounterEvent>($"fights/{fight}"),
            PowerLevel = 200,
        }, [.. Squad.Take(heroes).Select(hero => game.Asset<CharacterConfig>($"characters/{hero}"))], first: true, seed: 2);
        game.WaitFor(() => game.Service<CombatService>().ActiveEnemies.Length > 0);
        // Nobody may fall while the lines are shown, or there would be fewer fighters to keep
        // clear of.
        foreach (var fighter in game.Loop.Scenes.FindAll<BaseStats>()) fighter.IgnoreDamage = true;

        var view = game.Service<CameraSteps>().Main!.View;
        int signs = 0;
        // The whole set is shown three times, 0.7 s for each dialogue, so the same lines meet
        // different moments of the fight. Twenty dialogues would take 42 s.
        foreach (var lines in Enumerable.Repeat(game.Assets.All<DialogueGraph>().Where(static lines => lines.IsSmall), 3)
            .SelectMany(static all => all))
        {
            game.Service<DialogueService>().SetDialogue(lines);
            game.For(0.7f);
            // Only images that are shown and have a sprite count as paper, and the veil is left
            // out.
            Area[] panel = [.. game.Ui.Find("dialogue/continue").Parent!.GetAllBelow<Image>().Where(static part => part is { Runs: true, Sprite: not null, Object.Name: not "veil" })
                .Select(static part => UIUtils.GetScreenRect(part.Rect))];
            Area[] asking = [.. game.Loop.Scenes.FindAll<StopSign>().Select(static sign => sign.Object.Find("tag")!)
                .Where(static tag => tag.ActiveInScene)
                .Select(static tag => UIUtils.GetScreenRect((UiRect)tag.Transform))];
            signs += asking.Length;
            var cards = game.Loop.Scenes.FindAll<CombatCharacterPanelViewModel>()
                .Select(static card => UIUtils.GetScreenRect((UiRect)card.Object.Find("button")!.Transform));
            // Each fighter counts as two small boxes, one at its position and one at its health
            // bar, not as its whole figure.
            var fighters = game.Loop.Scenes.FindAll<BaseStats>().Where(static who => !who.IsDead)
                .SelectMany(static who => (Vector3[])[who.Transform.Position, who.HealthBarPosition.Position])
                .Select(place => view.ToScreen(place).AsVector2()).Select(static at => Area.Around(at, Vector2.One));
            Assert.NotEmpty(panel);
            Assert.DoesNotContain(asking.Concat(cards).Concat(fighters), part => panel.Any(paper => !paper.Shared(part).IsEmpty));
        }
        // Without signs on the screen the check above would prove nothing about them. A sign
        // counts again for each dialogue during which it is seen.
        Assert.True(signs > 5);
    }
}
