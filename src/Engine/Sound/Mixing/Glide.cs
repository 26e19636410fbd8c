namespace Engine.Sound.Mixing;

/// <summary>A value that follows its goal smoothly, falling and rising at its own speeds.</summary>
/// <param name="fall">Seconds until it has all but arrived below.</param>
/// <param name="rise">Seconds until it has all but arrived above.</param>
internal struct Glide(float start, float fall, float rise)
{
    public float Value { get; private set; } = start;

    public void Move(float goal, float seconds) =>
        Value += (goal - Value) * (1 - MathF.Exp(-3 * seconds / (goal < Value ? fall : rise)));
}
