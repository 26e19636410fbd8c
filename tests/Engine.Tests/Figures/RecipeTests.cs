/*
 * Checks the recipe language from both ends: what RecipeCheck reports about a whole book, and what
 * RecipeBuilder makes of recipes that use one another. The book of the game must give an empty
 * list, a book full of mistakes an exact one. The last test builds a figure and reads values,
 * colours and bones back from its vertices.
 */
using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

public class RecipeTests
{
    [Fact]
    public void All_figures_poses_clips_and_states_of_the_game_are_without_mistakes() => Assert.Empty(RecipeCheck.Run(Recipes.OfTheGame));

    [Fact]
    public void All_mistakes_are_found_at_once_with_their_lines()
    {
        // Lines count from 1 at the palette, headers included, so a line added here shifts the
        // numbers expected below.
        var book = RecipeBook.FromText("""
            pal red=#ff0000
            [a]
            ball r=.1x c=red
            box syze=.1
            ball c=pink
            ball nowhere
            use b
            use a
            push at=0,1,0
            ball on=head:0,0
            cube
            cap line=10
            [pose.up]
            hand 1,x
            from down
            [clip.jump]
            0 up smoothly
            0 up smooth
            0 up smooth
            [clip.empty]
            [states.all]
            state Stand clip=jump then=Sit
            [a]
            """);

        Assert.Equal(
        [
            "text:3: '.1x' is not a number", "text:4: box does not know 'syze'", "text:5: unknown colour 'pink'",
                "text:6: there is no bone 'nowhere'",
            "text:7: there is no recipe 'b'", "text:8: 'a' uses itself", "text:10: there is no ball with id=head before this line",
            "text:11: unknown kind 'cube'",
            "text:12: line= needs 3 numbers", "text:12: push without pop", "text:14: 'x' is not a number",
            "text:15: there is no recipe 'pose.down'",
            "text:17: 'smoothly' is none of smooth, in, out, snap", "text:19: times must rise", "text:20: a clip needs poses",
            "text:21: there is no state 'Sit'",
            "text:23: there is a [a] already, in text",
        ], RecipeCheck.Run(book).Select(mistake => mistake.ToString()));
    }

    [Fact]
    public void A_used_recipe_takes_the_values_of_its_user_and_mirrored_parts_move_with_the_other_hand()
    {
        var figure = new RecipeBuilder(RecipeBook.FromText("""
            [arm]
            def long=1 skin=#808080
            bone handR at=$long,0,0
            bone handL at=$long*-1,0,0
            ball handR mir r=.1 at=.5,0,0 c=$skin
            [figure]
            set skin=#ff0000
            use arm long=2
            """), 1).Build("figure");

        // long=2 replaces the default 1, so the mirrored ball reaches -(2 + 0.5 + 0.1) = -2.6.
        // With the default it would end at -1.6.
        Assert.Equal(-2.6f, figure.Vertices.Min(vertex => vertex.Position.X), 0.01f);
        Assert.All(figure.Vertices, vertex =>
        {
            // Pure red comes from the user's set, not from the grey default of the arm.
            Assert.Equal(Vector3.UnitX, vertex.Colour);
            // The part names only handR; its mirrored half at negative X has to hang on handL.
            Assert.Equal(vertex.Position.X > 0 ? "handR" : "handL", figure.Bones[vertex.Bone].Name);
        });
    }
}
