using Engine.Content;

namespace Engine.Ui;

/// <summary>
/// The root of a piece of interface: covers the whole screen, however large it is, in units of the design.
/// So it does below another canvas or a thing of the world, from which it takes only whether it is active.
/// </summary>
public sealed class Canvas : UiBehaviour
{
    [Authored] private CanvasLayer _layer = CanvasLayer.Screens;

    /// <summary>Within the layer; later ones lie on top. Equal ones lie as they were made.</summary>
    [Authored] private int _order;

    internal UiTree Tree => field ??= new UiTree(Rect);

    public CanvasLayer Layer => _layer;
    public int Order => _order;

    /// <summary>Pixels for each unit.</summary>
    public float ScaleFactor => Transform.LocalScale.X;

    protected internal override void OnCreated()
    {
        Rect.OnChildrenChanged(); // a canvas around it no longer has it
        Transform.StandsAlone = true;
        Transform.Outdate();
        FitScreen();
    }

    protected internal override void OnEnabled() => GameUi.Current.Add(this);

    protected internal override void OnDisabled() => GameUi.Current.Remove(this);

    internal void FitScreen()
    {
        float scale = GameScreen.Scale;
        var rect = Rect;
        var size = GameScreen.Size / scale;
        if (rect.SizeDelta == size && rect.LocalScale.X == scale) return;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = rect.AnchoredPosition = Vector2.Zero;
        rect.SizeDelta = size;
        rect.LocalScale = new Vector3(scale, scale, 1);
    }
}
