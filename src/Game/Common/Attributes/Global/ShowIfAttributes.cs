/// <summary>The field matters only while another one is switched on.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfAttribute(string propertyName) : Attribute
{
    public string PropertyName { get; set; } = propertyName;
}

/// <summary>The field matters only while another one is empty.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfNullAttribute(string propertyName) : Attribute
{
    public string PropertyName { get; set; } = propertyName;
}

/// <summary>The field matters only while another one is filled.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfNotNullAttribute(string propertyName) : Attribute
{
    public string PropertyName { get; set; } = propertyName;
}

/// <summary>The field matters only for one choice in another field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfEnumAttribute(string propertyName, int value) : Attribute
{
    public string PropertyName => propertyName;
    public int Value => value;
}

/// <summary>The field matters for every choice in another field but one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowIfNotEnumAttribute(string propertyName, int value) : Attribute
{
    public string PropertyName { get; set; } = propertyName;
    public int Value { get; set; } = value;
}
