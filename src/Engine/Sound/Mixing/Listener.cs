namespace Engine.Sound.Mixing;

/// <summary>
/// The ears in the world. They belong where the camera looks, turned like the camera: that is where things are in full view.
/// </summary>
public sealed class Listener
{
    /// <summary>Up to here a sound is as loud as it gets, beyond the far distance it is silent.</summary>
    public const float Near = 5, Far = 25;

    /// <summary>Nothing in the world sounds from one side alone.</summary>
    private const float WidestPan = 0.7f;

    private readonly Lock _gate;
    private Vector3 _position, _right = Vector3.UnitX;

    internal Listener(Lock gate) => _gate = gate;

    public Vector3 Position => _position;

    /// <summary>The world is not seen, so nothing in it is heard.</summary>
    public bool IsAway { get; set; }

    public void Place(Vector3 position, Quaternion rotation)
    {
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        lock (_gate) (_position, _right) = (position, right);
    }

    /// <summary>How loud a sound at this place is, and from where it comes between left (-1) and right (1).</summary>
    internal (float Gain, float Pan) Hear(Vector3 place)
    {
        if (IsAway) return (0, 0);
        var way = place - _position;
        float distance = Math.Max(Near, way.Length());
        float gain = Math.Max(0, (Near / distance - Near / Far) / (1 - Near / Far));
        return (gain, WidestPan * Vector3.Dot(way, _right) / distance);
    }
}
