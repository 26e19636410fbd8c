namespace Talvik.Common.Attributes;

/// <summary>Marks a field that may hold an object of the scene through an adapter.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AdaptedEngineObjectFieldAttribute : Attribute;
