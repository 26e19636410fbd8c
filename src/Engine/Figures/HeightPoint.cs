using Engine.Content;
using Engine.Objects;

namespace Engine.Figures;

/// <summary>
/// Keeps its object at the right height of the figure beside it, large or small, upright or leaning, and over the place
/// where that is drawn. Until there is a picture it keeps the height at which it was put.
/// </summary>
public sealed class HeightPoint : Behaviour
{
    /// <summary>Height as a share of the figure's own: 0 at the feet, 1 at the crown.</summary>
    [Authored] private float _share = 1;

    /// <summary>Metres added to that height.</summary>
    [Authored] private float _above;

    /// <summary>Metres over the eyes that it keeps at least, for figures whose eyes sit on top of their heads; 0 for none.</summary>
    [Authored] private float _overEyes;

    private Model? _model;
    private float? _height;
    private float _usual;

    protected internal override void OnCreated() => _usual = Transform.LocalPosition.Y;

    protected internal override void OnLateFrame()
    {
        if (_model is null or { IsDestroyed: true })
        {
            _model = Object.Parent?.GetBelow<Model>();
            if (_model == null) return;
            _model.PictureChanged += LookAgain;
            _height = null;
        }
        float height = (_height ??= Measure(_model)) ?? _usual;
        var foot = _model.Transform.LocalPosition with { Y = 0 };
        Transform.LocalPosition = foot + Vector3.Transform(height * Vector3.UnitY, _model.Transform.LocalRotation);
    }

    protected internal override void OnDestroyed() => _model?.PictureChanged -= LookAgain;

    private float? Measure(Model model)
    {
        if (model.Picture?.Figure is not { } figure) return null;
        float height = figure.High.Y * _share;
        if (_overEyes > 0 && figure.FindBone("eyes") is >= 0 and var eyes)
            height = MathF.Max(height, figure.Bones[eyes].Rest.Y + _overEyes);
        return height * model.Transform.LocalScale.Y + _above;
    }

    private void LookAgain() => _height = null;
}
