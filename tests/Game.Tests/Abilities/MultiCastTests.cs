/*
 * Compares where a multi-cast ability announces its casts with where they land. One recorder sits
 * among the channel modules and another among the cast modules, and both note position, rotation
 * and size. The lists are compared in order, over two uses of the same ability.
 */
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class MultiCastTests
{
    [Fact]
    public void Each_cast_lands_where_and_as_it_was_announced_and_the_shape_does_not_grow_from_use_to_use()
    {
        using var fight = new Skirmish();
        List<(Vector3, Quaternion, float)> announced = [], landed = [];
        var volley = Make.Ability(onCast: new Note(landed)).Target("targetShape", new AbilityShapeSphere { OuterRadius = 1 });
        volley.BaseModule = new AbilityMultiCastBaseModule().With("castAmount", 3).With("timeBetweenCasts", 0.2f).With("castTime", 0.5f)
            .With("positionTransformation", new Vector3(0, 0, 2)).With("rotationTransformation", 30f).With("scaleTransformation", 1f);
        volley.OnChannelModules.Add(new Note(announced));
        var (hero, foe) = (fight.Hero(default, volley), fight.Foe(Vector3.UnitX));
        hero.Transform.FaceUpright(foe.Transform.Position);

        for (int use = 0; use < 2; use++)
        {
            Assert.True(hero.Casts(foe));
            fight.For(3);
        }

        Assert.Equal(announced, landed);
        // The foe stands at x 1 and the hero faces along x, so steps of 2 give 3, 5 and 7. The
        // second use begins at 3 again.
        Assert.Equal([3, 5, 7, 3, 5, 7], landed.Select(static cast => MathF.Round(cast.Item1.X, 2)));
        // The first cast keeps the plain radius of 1, though its position has already moved by one
        // step.
        Assert.Equal([1, 2, 3, 1, 2, 3], landed.Select(static cast => cast.Item3));
    }

    private sealed class Note(List<(Vector3, Quaternion, float)> casts) : AbilityModule
    {
        /// <summary>
        /// The delegate is bound to the list, so whatever carries this value along writes into that
        /// same list.
        /// </summary>
        [Engine.Content.Authored] private Action<(Vector3, Quaternion, float)> _write = casts.Add;

        public Note() : this([])
        {
        }

        public override void Activate(BaseStats[] targets) =>
            _write((BaseAbility.TargetModule.TargetPosition, BaseAbility.TargetModule.TargetRotation, BaseAbility.ShapeSecondarySize));
    }
}
