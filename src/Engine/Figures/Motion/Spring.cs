namespace Engine.Figures.Motion;

/// <summary>A value that swings back to where it is pulled.</summary>
public struct Spring(float stiffness, float friction)
{
    private const float LongestStep = 1 / 60f; // longer ones would make it swing ever higher

    private Vector3 _speed;

    public Vector3 Value { get; private set; }

    public void Push(Vector3 speed) => _speed += speed;

    public void Advance(float seconds, Vector3 towards = default)
    {
        for (; seconds > 0; seconds -= LongestStep)
        {
            float step = MathF.Min(seconds, LongestStep);
            _speed += ((towards - Value) * stiffness - _speed * friction) * step;
            Value += _speed * step;
        }
    }
}
