using Talvik.Common.Maths;

namespace Talvik.Common.Attributes;

/// <summary>The field matters only while a property says yes, or no if negated.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfBoolPropertyAttribute(string propertyName, bool negate = false) : Attribute
{
    public string PropertyName => propertyName;
    public bool Negate => negate;
}

/// <summary>The field matters only while a number compares with a value in this way.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfIntAttribute(string propertyName, Comparison comparison, int value) : Attribute
{
    public string PropertyName => propertyName;
    public Comparison Comparison => comparison;
    public int Value => value;
}

/// <summary>The field matters only while another one holds something of this type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfObjectOfTypeAttribute(string propertyName, Type type) : Attribute
{
    public string PropertyName => propertyName;
    public Type Type => type;
}
