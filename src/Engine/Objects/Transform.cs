namespace Engine.Objects;

/// <summary>
/// Where an object stands: place, turn and size, in relation to its parent and in the world.
/// Y points up, z ahead, x to the right; an angle of 0 looks along +z, 90 along +x.
/// </summary>
public class Transform
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _outdated = true;

    public SceneObject Object { get; internal set; } = null!;

    /// <summary>
    /// Takes neither position nor turn nor size from the objects above it, and is not drawn with them: the root of a canvas.
    /// </summary>
    internal bool StandsAlone { get; set; }

    public Transform? Parent => !StandsAlone && Object.Parent?.Transform is { } above && above.Carries(this) ? above : null;

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;
            _localPosition = value;
            Outdate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;
            _localRotation = value;
            Outdate();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;
            _localScale = value;
            Outdate();
        }
    }

    public Vector3 Position
    {
        get
        {
            if (_outdated) _ = World;
            return _world.Translation; // asked for so often that copying the whole matrix counts
        }
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * _localRotation : _localRotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Conjugate(parent.Rotation) * value : value;
    }

    /// <summary>Turns in degrees about x, y and z, each from 0 to 360.</summary>
    public Vector3 EulerAngles
    {
        get => Angles.FromRotation(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Angles.FromRotation(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>Takes a point from this object's own space into the world.</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            if (!_outdated) return ref _world;
            var local = Matrix4x4.CreateFromQuaternion(_localRotation);
            local = Matrix4x4.Create(
                local.X * _localScale.X, local.Y * _localScale.Y, local.Z * _localScale.Z, new Vector4(LocalPosition, 1));
            _world = Parent is { } parent ? local * parent.World : local;
            _outdated = false;
            return ref _world;
        }
    }

    /// <summary>How large it stands in the world, measured along its own x.</summary>
    public float WorldScale
    {
        get
        {
            if (_outdated) _ = World;
            return new Vector3(_world.M11, _world.M12, _world.M13).Length();
        }
    }

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, World);

    public Vector3 ToLocal(Vector3 worldPoint) =>
        Matrix4x4.Invert(World, out var inverse) ? Vector3.Transform(worldPoint, inverse) : worldPoint - Position;

    /// <summary>Turned as the object is; its size does not matter.</summary>
    public Vector3 DirectionToWorld(Vector3 localDirection) => Vector3.Transform(localDirection, Rotation);

    public Vector3 DirectionToLocal(Vector3 worldDirection) => Vector3.Transform(worldDirection, Quaternion.Conjugate(Rotation));

    /// <summary>Looks along +z at the point. Nothing happens for a point at its own place.</summary>
    public void LookAt(Vector3 worldPoint)
    {
        var direction = worldPoint - Position;
        if (direction.LengthSquared() > 1e-10f) Rotation = Angles.LookRotation(direction, Vector3.UnitY);
    }

    /// <summary>The stored world place no longer holds, nor that of anything below.</summary>
    protected internal void Outdate()
    {
        if (_outdated) return; // then everything below is outdated already
        _outdated = true;
        OnMoved();
        foreach (var child in Object.ChildSpan) child.Transform.Outdate();
    }

    /// <summary>Whether the place of a child counts from here.</summary>
    protected virtual bool Carries(Transform child) => true;

    /// <summary>Something above or the object itself moved since its place was last asked for.</summary>
    protected virtual void OnMoved()
    {
    }

    /// <summary>A child came, went, was switched on or off, or stands at another place in the order.</summary>
    protected internal virtual void OnChildrenChanged()
    {
    }

    /// <summary>A behaviour of the object was switched on or off.</summary>
    protected internal virtual void OnBehaviourSwitched()
    {
    }

    /// <summary>A fresh one of the same kind and local placement.</summary>
    protected internal virtual Transform Copy() => new()
    {
        _localPosition = _localPosition,
        _localRotation = _localRotation,
        _localScale = _localScale,
    };

    protected void TakeFrom(Transform other) =>
        (_localPosition, _localRotation, _localScale) = (other._localPosition, other._localRotation, other._localScale);
}
