/*
 * Runs models in a whole game and checks which pictures are on the stage and which events an
 * animator tells. Game binds a recipe book, a profile and the shared stage; the tests add a Model
 * to an object, wait for Ready and step frames. Changes to a model reach the stage only with a
 * frame, so a frame follows each change before the stage is read.
 */
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Tests.Figures;

public class ModelTests
{
    private readonly Stage _stage =
        new(new Lighting { TowardsSun = Vector3.UnitY, Sun = default, Sky = default, Ground = default, Edge = default, Fog = default });

    /// <summary>
    /// A null profile gives a game without pictures, in which animators must still run.
    /// </summary>
    private GameFixture Game(FigureProfile? profile) => new(bindings =>
    {
        bindings.AddFigures(RecipeBook.Load(Recipes.Folder), profile);
        bindings.Value(_stage);
    });

    [Fact]
    public void A_model_appears_where_its_object_stands_and_leaves_with_it()
    {
        using var game = Game(FigureProfile.Plain);
        var hero = new SceneObject("hero", game.Scene);
        hero.Transform.Position = new(3, 0, 0);
        var model = hero.Add<Model>();
        model.Figure = "hero.pim";
        var hand = new SceneObject("hand", hero).Add(new BonePoint { Bone = "handR" });
        hero.Add<Animator>().States.Play("Die");
        // Waits until the figure is made, so that the frames below are spent on playing the
        // animation.
        SpinWait.SpinUntil(() => model.Ready.IsCompleted);

        game.Frames(60);
        Assert.Same(model.Picture, Assert.Single(_stage.Figures));
        // The hero stands at x = 3, so a hand between 2 and 4 follows the object and not the
        // origin. The height below 0.4 shows that the hero has fallen.
        Assert.InRange(hand.Transform.Position.X, 2, 4);
        Assert.True(hand.Transform.Position.Y < 0.4f);

        model.IsVisible = false;
        game.Frames(1);
        Assert.Empty(_stage.Figures);
        model.IsVisible = true;
        game.Frames(1);
        hero.Destroy();
        game.Frames(1);
        Assert.Empty(_stage.Figures);
    }

    [Fact]
    public void A_room_is_lit_anew_for_another_sun_and_never_gone_meanwhile()
    {
        using var game = Game(FigureProfile.Plain);
        // Inactive at first, so that the name and IsRoom are both set before the model starts to
        // work.
        var room = new SceneObject("room", game.Scene) { Active = false };
        var model = room.Add<Model>();
        (model.Figure, model.IsRoom) = ("h.candle", true);
        room.Active = true;
        SpinWait.SpinUntil(() => model.Ready.IsCompleted);
        game.Frames(1);
        var before = Assert.Single(_stage.Figures);

        _stage.Light = new Lighting { TowardsSun = Vector3.UnitX };
        game.Frames(1);
        // The old picture must stay until the new light is ready; an empty stage here would show
        // as a flicker.
        Assert.Single(_stage.Figures);
        SpinWait.SpinUntil(() => model.Ready.IsCompleted);
        game.Frames(1);
        Assert.NotSame(before, Assert.Single(_stage.Figures));
    }

    [Fact]
    public void Without_a_picture_blows_land_all_the_same()
    {
        using var game = Game(null);
        var hero = new SceneObject("hero", game.Scene);
        hero.Add<Model>().Figure = "hero.bruna";
        var animator = hero.Add<Animator>();
        var told = new List<string>();
        animator.Happened += told.Add;
        animator.States.Play("Combo");
        game.Frames(120);
        // The blow is told without any picture, so the rules of a game can rely on these events.
        // Two seconds also show that it is told once.
        Assert.Equal(["swing", "hit"], told);
    }
}
