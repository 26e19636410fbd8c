/*
 * Bakes openness, lamp light and sunlight into the vertices of a small room and checks them on
 * both sides of a wall. LitRoom builds the figure from a recipe, makes one RayTree and hands it to
 * both bakes; the tests then read the changed vertices.
 */
using Engine.Figures;
using Engine.Figures.Light;
using Engine.Figures.Recipes;

namespace Engine.Tests.Figures;

public class LightTests
{
    private static readonly Vector3 SunFromTheRight = new(1, 1, 0);

    /// <summary>A floor with a wall across its middle, a lamp on the left, and a ball that is sunk into a larger one.</summary>
    private static Figure LitRoom()
    {
        // The floor's top lies at -0.1 + 0.1 = 0, and the wall reaches from x = -0.1 to 0.1. Lamp
        // and sun stand on opposite sides of it.
        var room = new RecipeBuilder(RecipeBook.FromText("""
            [room]
            box size=6,.2,6 at=0,-.1,0 b=0 sub=20
            box size=.2,2,6 at=0,1,0 b=0 sub=10
            ball r=.5 at=-2,3,2
            ball r=.2 at=-2,3,2 c=#ff0000
            light at=-1.5,1,0 r=5
            """), 1).Build("room");
        var rays = new RayTree(room);
        Openness.Bake(room, rays, 1.5f, onGround: false);
        RoomLight.Bake(room, rays, SunFromTheRight);
        return room;
    }

    /// <summary>
    /// Keeps upward-facing vertices near height 0, which leaves out walls and balls, then takes the
    /// one nearest to x in the middle of the room.
    /// </summary>
    private static Vertex FloorAt(Figure room, float x) =>
        room.Vertices.Where(vertex => vertex.Normal.Y > 0.9f && vertex.Position.Y < 0.01f)
            .MinBy(vertex => Vector3.Distance(vertex.Position, new(x, 0, 0)));

    [Fact]
    public void A_wall_shades_the_floor_beside_it_and_keeps_lamp_and_sun_from_the_other_side()
    {
        var room = LitRoom();
        Vertex lampSide = FloorAt(room, -1.5f), sunSide = FloorAt(room, 1.5f), corner = FloorAt(room, 0.3f);

        Assert.True(lampSide.LampLight.X > 0.5f && lampSide.Sun == 0);
        Assert.True(sunSide.LampLight.X == 0 && sunSide.Sun == 1);
        Assert.InRange(corner.Openness, 0.3f, 0.8f);
        Assert.True(sunSide.Openness > 0.95f);
    }

    [Fact]
    public void What_lies_inside_another_solid_is_left_out()
    {
        var room = LitRoom();
        var drawn = room.Corners.Select(corner => room.Vertices[corner]).ToList();
        // The red ball (r=.2) shares its centre with the larger one (r=.5). Only vertices used by
        // a corner are looked at, since the hidden ones may remain in the list.
        Assert.DoesNotContain(drawn, vertex => vertex.Colour == Vector3.UnitX);
        Assert.Contains(drawn, vertex => vertex.Position.Y > 3.4f);
    }
}
