using System.Runtime.Intrinsics;

namespace Engine.Navigation;

/// <summary>
/// Tells who is near a place. It compares with everybody, eight at a time: for some hundred that is quicker than sorting.
/// </summary>
internal sealed class Neighbours
{
    private const int AtOnce = 8;

    private float[] _xs = [], _ys = [];
    private int[] _found = [];
    private int _count;

    /// <summary>Notes where the members are now.</summary>
    public void Note(List<CrowdMember> members)
    {
        _count = members.Count;
        int room = _count + AtOnce;
        if (_xs.Length < room) (_xs, _ys, _found) = (new float[2 * room], new float[2 * room], new int[2 * room]);
        for (int i = 0; i < _count; i++) (_xs[i], _ys[i]) = (members[i].Place.X, members[i].Place.Y);
        _xs.AsSpan(_count, AtOnce).Fill(float.PositiveInfinity);
    }

    /// <returns>Their numbers among the noted members, rising. Valid until the next call.</returns>
    public ReadOnlySpan<int> Within(float reach, Vector2 of)
    {
        int count = 0;
        for (int first = 0; first < _count; first += AtOnce)
        {
            var x = Vector256.Create(_xs, first) - Vector256.Create(of.X);
            var y = Vector256.Create(_ys, first) - Vector256.Create(of.Y);
            uint near = Vector256.LessThan(x * x + y * y, Vector256.Create(reach * reach)).ExtractMostSignificantBits();
            for (; near != 0; near &= near - 1) _found[count++] = first + BitOperations.TrailingZeroCount(near);
        }
        return _found.AsSpan(0, count);
    }
}
