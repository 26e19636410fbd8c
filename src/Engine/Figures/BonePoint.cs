using Engine.Objects;
using Engine.Rendering;

namespace Engine.Figures;

/// <summary>Keeps its object at a bone of the model above it: for what hangs on hands and heads, or comes out of them.</summary>
public sealed class BonePoint : Behaviour
{
    /// <summary>The bone's name, such as "handR".</summary>
    public string Bone = "";

    private Model? _model;

    protected internal override void OnEnabled()
    {
        _model = Object.GetAbove<Model>();
        _model?.Add(this);
    }

    protected internal override void OnDisabled() => _model?.Remove(this);

    internal void Follow(VisibleFigure picture)
    {
        int bone = picture.Figure.FindBone(Bone);
        if (bone >= 0) Transform.Position = Vector3.Transform(picture.Figure.Bones[bone].Rest, picture.Bones[bone]);
    }
}
