/// <summary>A pair of numbers between two bounds.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxSliderAttribute(float min, float max) : Attribute
{
    public readonly float Min = min;
    public readonly float Max = max;
}
