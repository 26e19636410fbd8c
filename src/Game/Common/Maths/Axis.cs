namespace Talvik.Common.Maths;

/// <summary>One axis. The values are those of flags, yet every operation takes exactly one.</summary>
public enum Axis
{
    X = 1,
    Y = 2,
    Z = 4,
}
