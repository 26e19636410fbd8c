using Engine.Content;
using Engine.Figures.Store;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;

namespace Engine.Figures;

/// <summary>Shows a figure or a room where its object stands. The picture appears as soon as it is built.</summary>
public sealed class Model : Behaviour
{
    /// <summary>Name of the recipe, such as "hero.kez".</summary>
    [Authored(Names = NameKind.Figure)] private string _figure = "";

    /// <summary>Factor on all segment counts: 1.7 for portraits.</summary>
    [Authored] private float _detail = 0.8f;

    /// <summary>Marks the figure as a room, which never moves and has its scene's light baked in.</summary>
    [Authored] private bool _isRoom = false;

    [Authored] private Material _material = new();

    [Inject] private readonly FigureSteps _steps = null!;
    [Inject] private readonly Stage _world = null!;
    /// <summary>Without a store all goes on unseen.</summary>
    [Inject(Optional = true)] private readonly FigureStore? _store = null;

    private readonly List<BonePoint> _points = [];
    private Material? _ownMaterial;
    private Stage _stage = null!;
    private FigureHandle? _handle;
    private Vector3 _sun;
    private bool _isOnStage;

    public string Figure
    {
        get => _figure;
        set
        {
            if (_figure == value) return;
            _figure = value;
            DropPicture();
            if (Runs) Fetch();
        }
    }

    /// <summary>A room stands still and keeps the light of its place in its walls. To be said before it is enabled.</summary>
    public bool IsRoom { get => _isRoom; set => _isRoom = value; }

    /// <summary>Factor on all segment counts. To be said before it is enabled.</summary>
    public float Detail { get => _detail; set => _detail = value; }

    /// <summary>What the renderer draws; nothing as long as the figure is being built.</summary>
    public VisibleFigure? Picture { get; private set; }

    /// <summary>The picture has come or gone, also because the model was hidden or destroyed.</summary>
    public event Action? PictureChanged;

    /// <summary>Ends when there is something to see, for those who wait behind a curtain.</summary>
    public Task Ready => _handle?.Ready ?? Task.CompletedTask;

    public bool IsVisible { get; set; } = true;

    /// <summary>
    /// How it is painted. The colours of the figure itself stay; `FigurePaint` tells what can be changed. It belongs to this model alone, so
    /// that nobody else changes with it.
    /// </summary>
    public Material Material { get => _ownMaterial ??= _material.Own(); set => _ownMaterial = value.Own(); }

    /// <summary>Poses the picture, if there is one.</summary>
    internal Animator? Animator { get; set; }

    /// <summary>For a model of a template: has its figure built now, so that a copy finds it ready.</summary>
    /// <param name="towardsSun">The sun of the place in which the copy will stand.</param>
    /// <returns>Ends when it is built.</returns>
    public Task BuildAhead(FigureStore store, Vector3 towardsSun) => _figure.Length == 0 ? Task.CompletedTask
        : (_isRoom ? store.Room(_figure, towardsSun) : store.Figure(_figure, _detail)).Ready;

    internal void Add(BonePoint point) => _points.Add(point);
    internal void Remove(BonePoint point) => _points.Remove(point);

    protected internal override void OnEnabled()
    {
        _stage = ModelView.Around(Object)?.Models ?? _world;
        _steps.Add(this);
        Fetch();
    }

    protected internal override void OnDisabled()
    {
        _steps.Remove(this);
        DropPicture();
    }

    /// <summary>Called once a frame, when nothing moves any more.</summary>
    internal void Place()
    {
        if (_isRoom && _sun != _stage.Light.TowardsSun) Fetch(); // until the new one is built the old one has to do
        if (_handle?.Figure is { } built && !ReferenceEquals(built, Picture?.Figure)) TakePicture(built);
        if (Picture == null) return;
        if (IsVisible != _isOnStage) SetOnStage(Picture, IsVisible);
        if (_stage.IsCovered) return;
        (Picture.Layer, Picture.Paint) = (Object.Layer, FigurePaint.Of(_ownMaterial ?? _material));
        if (Animator == null) Picture.StandStill(Transform.World);
        else Animator.Pose(Transform.World, Picture.Bones);
        foreach (var point in _points) point.Follow(Picture);
    }

    private void Fetch()
    {
        _sun = _stage.Light.TowardsSun;
        if (_store == null || _figure.Length == 0) _handle = null;
        else _handle = _isRoom ? _store.Room(_figure, _sun) : _store.Figure(_figure, _detail);
    }

    private void TakePicture(PackedFigure built)
    {
        DropPicture();
        Picture = new VisibleFigure(built) { CatchesShadows = built.Info.GetValueOrDefault("shadows") != "no" };
        Animator?.Show(built);
        PictureChanged?.Invoke();
    }

    private void DropPicture()
    {
        if (Picture != null && _isOnStage) SetOnStage(Picture, false);
        Picture = null;
        PictureChanged?.Invoke();
    }

    private void SetOnStage(VisibleFigure picture, bool on)
    {
        _isOnStage = on;
        if (on) _stage.Figures.Add(picture);
        else _stage.Figures.Remove(picture);
    }
}
