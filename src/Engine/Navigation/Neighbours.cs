using System.Runtime.Intrinsics;

namespace Engine.Navigation;

/// <summary>
/// Tells whom somebody may meet. It compares with everybody, eight at a time: for some hundred that is quicker than sorting.
/// </summary>
internal sealed class Neighbours
{
    private const int AtOnce = 8;

    private float[] _xs = [], _ys = [], _reaches = [];
    private int[] _found = [];
    private int _count;

    /// <summary>Notes where the members are now, and how far from there their bodies may reach in the seconds ahead.</summary>
    /// <param name="depth">How many times its radius a body may reach.</param>
    public void Note(List<CrowdMember> members, float ahead, float depth)
    {
        _count = members.Count;
        int room = _count + AtOnce;
        if (_xs.Length < room)
            (_xs, _ys, _reaches, _found) = (new float[2 * room], new float[2 * room], new float[2 * room], new int[2 * room]);
        for (int i = 0; i < _count; i++)
        {
            var member = members[i];
            (_xs[i], _ys[i], _reaches[i]) = (member.Place.X, member.Place.Y, depth * member.Radius + member.Velocity.Length() * ahead);
        }
        _xs.AsSpan(_count, AtOnce).Fill(float.PositiveInfinity);
    }

    /// <param name="reach">How far somebody at this place reaches meanwhile.</param>
    /// <returns>Their numbers among the noted members, rising. Valid until the next call.</returns>
    public ReadOnlySpan<int> Meeting(float reach, Vector2 place)
    {
        int count = 0;
        for (int first = 0; first < _count; first += AtOnce)
        {
            var x = Vector256.Create(_xs, first) - Vector256.Create(place.X);
            var y = Vector256.Create(_ys, first) - Vector256.Create(place.Y);
            var room = Vector256.Create(_reaches, first) + Vector256.Create(reach);
            uint near = Vector256.LessThan(x * x + y * y, room * room).ExtractMostSignificantBits();
            for (; near != 0; near &= near - 1) _found[count++] = first + BitOperations.TrailingZeroCount(near);
        }
        return _found.AsSpan(0, count);
    }
}
