namespace Talvik.Common.Maths;

/// <summary>How an authored condition compares two numbers.</summary>
public enum Comparison
{
    Equal,
    Unequal,
    LessThan,
    LessOrEqualThan,
    GreaterThan,
    GreaterOrEqualThan,
}
