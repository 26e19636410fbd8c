namespace Talvik.Common.Attributes;

/// <summary>Marks a field that holds a piece of interface.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class UIElementAttribute : Attribute;
