/*
 * Plays the moves of figures without drawing them and checks where hands and feet go, which events
 * are told and that nothing is allocated. An Actor joins a packed figure to a FigureAnimator; For
 * and Step move time on, and Place reads a bone's position from the matrices that the last step
 * solved. The tests compare places before and after, so they first let a figure settle.
 */
using Engine.Figures;
using Engine.Figures.Motion;
using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

public class MotionTests
{
    /// <summary>
    /// Fixed steps and the fixed seed in Actor make the runs repeatable.
    /// </summary>
    private const float Frame = 1 / 60f;

    /// <summary>
    /// Shared by the tests of this class; what changes during play is held in each Actor's own
    /// animator.
    /// </summary>
    private static readonly MoveBook Moves = new(Recipes.OfTheGame);

    /// <summary>A figure with its bones alone, which suffices to move.</summary>
    private static PackedFigure BonesOf(string name) =>
        FigurePacker.Pack(new RecipeBuilder(Recipes.OfTheGame, 0.1f).Build(name), FigureProfile.Plain, isRoom: false);

    /// <summary>
    /// Owns the matrix buffer, one per bone, which Solve fills anew in each step.
    /// </summary>
    private sealed class Actor
    {
        private readonly PackedFigure _figure;
        private readonly Matrix4x4[] _bones;

        public Actor(string name)
        {
            _figure = BonesOf(name);
            _bones = new Matrix4x4[_figure.Bones.Length];
            Animator = new FigureAnimator(Moves.Find(name), new Random(1));
            // Subscribes before the first step, so that no event is missed.
            Animator.Happened += Told.Add;
            Animator.Show(Moves.Bind(_figure));
        }

        public FigureAnimator Animator { get; }
        public List<string> Told { get; } = [];

        /// <summary>
        /// Rounds to whole frames: 0.33 s * 60 = 19.8, which makes 20 steps.
        /// </summary>
        public void For(float seconds)
        {
            for (int i = 0; i < (int)MathF.Round(seconds / Frame); i++) Step();
        }

        /// <summary>
        /// Advance moves the time on and Solve then writes the bones for it. Place would show the
        /// pose before the first step as nothing useful, since the matrices start as zeros.
        /// </summary>
        public void Step()
        {
            Animator.Advance(Frame);
            Animator.Solve(Matrix4x4.Identity, _bones);
        }

        /// <summary>
        /// Takes the bone's resting place in the figure and moves it by the solved matrix.
        /// </summary>
        public Vector3 Place(string bone) => Vector3.Transform(_figure.Bones[_figure.FindBone(bone)].Rest, _bones[_figure.FindBone(bone)]);
    }

    [Fact]
    public void An_animation_without_weight_moves_nothing()
    {
        var kez = new Actor("hero.kez");
        // Set before the first step, so that the resting place is measured under the same weight.
        // The 0.33 s are those in which the next test sees the hand move by more than 0.2.
        kez.Animator.Weight = 0;
        kez.For(1);
        var resting = kez.Place("handL");
        kez.Animator.States.Play("Combo");
        kez.For(0.33f);
        Assert.InRange(kez.Place("handL").Z - resting.Z, -0.05f, 0.05f);
    }

    [Fact]
    public void A_blow_lands_once_and_the_hero_stands_again()
    {
        var kez = new Actor("hero.kez");
        kez.For(1);
        var standing = kez.Place("handL");

        kez.Animator.States.Play("Combo");
        kez.For(0.33f);
        Assert.Equal(["swing", "hit"], kez.Told);
        Assert.True(kez.Place("handL").Z > standing.Z + 0.2f); // she strikes with her board, on the left

        kez.For(1.5f);
        // Still the same two events after 90 more frames: the blow has ended without being told
        // again.
        Assert.Equal(["swing", "hit"], kez.Told);
        Assert.Equal("Movement", kez.Animator.States.Current.Name);
        Assert.True(Vector3.Distance(standing, kez.Place("handL")) < 0.1f);
    }

    [Fact]
    public void Walkers_step_to_where_they_go_and_hold_on_to_what_they_carry()
    {
        var marlo = new Actor("hero.marlo");
        marlo.For(1);
        // The hand's place before walking. It may stray by less than 0.2 in any frame, though the
        // feet move on.
        var strings = marlo.Place("handR");
        marlo.Animator.States.SetFloat("BlendX", 1);

        float sideways = 0, ahead = 0;
        for (int i = 0; i < 120; i++)
        {
            marlo.Step();
            // Keeps the furthest reach over two seconds, because a foot swings to and fro and a
            // single frame could catch it anywhere.
            sideways = MathF.Max(sideways, marlo.Place("footR").X);
            ahead = MathF.Max(ahead, marlo.Place("footR").Z);
            Assert.True(Vector3.Distance(strings, marlo.Place("handR")) < 0.2f);
        }
        Assert.True(sideways > 0.25f && ahead < 0.05f);
        Assert.Contains("step", marlo.Told);
    }

    [Fact]
    public void The_fallen_stay_down()
    {
        var chair = new Actor("foe.chair");
        chair.Animator.States.Play("Die");
        chair.For(5);
        Assert.Equal("Die", chair.Animator.States.Current.Name);
        // Five seconds would be long enough for a repeated fall to tell a second "thud".
        Assert.Single(chair.Told, "thud");
    }

    [Fact]
    public void Animating_allocates_nothing_once_warm()
    {
        // Four different figures, so that more than one set of moves and bones is covered.
        Actor[] actors = [.. new[] { "hero.bruna", "hero.hollis", "foe.dustbunny", "summon.mascot-bear" }.Select(name => new Actor(name))];
        foreach (var actor in actors) actor.Animator.States.SetFloat("BlendY", 0.4f);
        void Run()
        {
            for (int i = 0; i < 600; i++)
                foreach (var actor in actors) actor.Step();
        }
        // The first run lets code be compiled and buffers grow. The second does the same work and
        // is measured, by a count that covers this thread alone.
        Run();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
