namespace Engine.Figures.Motion;

/// <summary>The bones of a figure, for posing it every frame: numbers in place of names.</summary>
public sealed class Skeleton
{
    private readonly Bone[] _bones;

    public Skeleton(Bone[] bones)
    {
        _bones = bones;
        Head = Find("head");
        Eyes = Find("eyes");
        Lagging = [.. Enumerable.Range(0, bones.Length).Where(i => bones[i].Name is "tail" or "cloak")];
        Feet = [.. Enumerable.Range(0, bones.Length).Where(i => bones[i].Name.StartsWith("foot"))];
        Hands = [.. Enumerable.Range(0, bones.Length).Where(i => bones[i].Name is "handR" or "handL")];
    }

    public int Count => _bones.Length;

    /// <summary>-1 if the figure has none; likewise the eyes.</summary>
    public int Head { get; }
    public int Eyes { get; }
    /// <summary>What swings behind by itself.</summary>
    public int[] Lagging { get; }
    public int[] Feet { get; }
    public int[] Hands { get; }

    public int Find(string name) => Array.FindIndex(_bones, bone => bone.Name == name);

    public BonePose[] Bind(Pose pose) => [.. _bones.Select(bone => pose[bone.Name])];

    /// <summary>Gives every bone the matrix that takes a point from its place in the resting figure to its place in the world.</summary>
    public void Solve(ReadOnlySpan<BonePose> pose, in Matrix4x4 stand, Span<Matrix4x4> fromRest)
    {
        for (int i = 0; i < _bones.Length; i++) // parents come before their children
        {
            ref readonly var bone = ref pose[i];
            var local = bone.Turn == Vector3.Zero ? Matrix4x4.Identity : BonePose.Rotation(bone.Turn);
            local.X *= bone.Scale.X;
            local.Y *= bone.Scale.Y;
            local.Z *= bone.Scale.Z;
            var rest = _bones[i].Rest; // the bone turns around it
            local.Translation = rest + bone.Offset - Vector3.TransformNormal(rest, local);
            int parent = _bones[i].Parent;
            fromRest[i] = local * (parent < 0 ? stand : fromRest[parent]);
        }
    }
}
