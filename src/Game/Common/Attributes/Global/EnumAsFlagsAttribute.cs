/// <summary>A number that holds several choices of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumAsFlagsAttribute(Type enumType) : Attribute
{
    public Type EnumType => enumType;
}
