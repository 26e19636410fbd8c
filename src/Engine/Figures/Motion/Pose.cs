namespace Engine.Figures.Motion;

/// <summary>Bones by name, so that one pose serves every figure that has them. A bone that is missing here rests.</summary>
public sealed class Pose
{
    private readonly Dictionary<string, BonePose> _bones = [];

    public BonePose this[string bone]
    {
        get => _bones.GetValueOrDefault(bone, BonePose.Rest);
        internal set => _bones[bone] = value;
    }

    internal void Lay(Pose other)
    {
        foreach (var (bone, pose) in other._bones) _bones[bone] = pose;
    }

    internal void LayMirrored(Pose other)
    {
        foreach (var (bone, pose) in other._bones) _bones[Bone.OtherSide(bone)] = pose.Mirrored();
    }
}
