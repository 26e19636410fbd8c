namespace Talvik.Common.Attributes;

/// <summary>One of the values that a field has in the other records of the same list.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SiblingFieldDropdownAttribute(string fieldName) : Attribute
{
    public string FieldName => fieldName;
    public bool ExcludeSelf { get; set; } = true;
}
