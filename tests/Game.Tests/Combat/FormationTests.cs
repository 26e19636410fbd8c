/*
 * Checks where TieredFormation places members by index and party size: a front pair at Z 0, then
 * rows of three, each 2.1 further back, and shapes centred on the party.
 */
using Talvik.Parties;

namespace Game.Tests.Combat;

public class FormationTests
{
    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(0, 5, -1.05f, 0)]
    [InlineData(1, 5, 1.05f, 0)]
    [InlineData(2, 5, -2.1f, -2.1f)]
    [InlineData(4, 5, 2.1f, -2.1f)]
    [InlineData(3, 4, 1.05f, -2.1f)] // the second row is not full
    [InlineData(7, 8, 2.1f, -4.2f)]
    public void Two_stand_in_front_and_three_in_each_row_behind(int index, int count, float x, float z) =>
        AssertNear(new Vector3(x, 0, z), TieredFormation.InRows().GetOffset(index, count));

    [Fact]
    public void A_centred_shape_has_the_party_in_its_middle()
    {
        // With centring, the first and last of four stand equally far from the middle, at Z 1 and
        // -1.
        var formation = new TieredFormation(2, [new(1, 2)], center: true);
        Assert.Equal(1, formation.GetOffset(0, 4).Z);
        Assert.Equal(-1, formation.GetOffset(3, 4).Z);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} instead of {expected}");
}
