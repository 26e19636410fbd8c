/*
 * Holds sample values for event parameters, with a sealed class for each supported type. The
 * generic base keeps the authored value and derives its .NET type from T, and the subclasses add
 * only the name of the type in JSON terms.
 */
using Engine.Content;

namespace Talvik.Analytics;

public abstract class AnalyticsParameterTypeGeneric<T> : IAnalyticsParameterType
{
    [Authored] private T? _value;

    public Type DataType() => typeof(T);
    /// <summary>
    /// Without an authored value this is null for texts and arrays, but 0 or false for numbers and
    /// booleans.
    /// </summary>
    public object? GenericData() => _value;
    /// <summary>
    /// The fallback is the .NET name, such as "Int64" for long, so a new subclass should override
    /// it.
    /// </summary>
    public virtual string DataTypeJsonAlias() => typeof(T).Name;
}

public sealed class AnalyticsParameterTypeBool : AnalyticsParameterTypeGeneric<bool>
{
    public override string DataTypeJsonAlias() => "boolean";
}

public sealed class AnalyticsParameterTypeString : AnalyticsParameterTypeGeneric<string>
{
    public override string DataTypeJsonAlias() => "string";
}

public sealed class AnalyticsParameterTypeInt : AnalyticsParameterTypeGeneric<int>
{
    public override string DataTypeJsonAlias() => "number";
}

public sealed class AnalyticsParameterTypeFloat : AnalyticsParameterTypeGeneric<float>
{
    public override string DataTypeJsonAlias() => "number";
}

public sealed class AnalyticsParameterTypeStringArray : AnalyticsParameterTypeGeneric<string[]>
{
    public override string DataTypeJsonAlias() => "string[]";
}

public sealed class AnalyticsParameterTypeIntArray : AnalyticsParameterTypeGeneric<int[]>
{
    public override string DataTypeJsonAlias() => "number[]";
}

public sealed class AnalyticsParameterTypeFloatArray : AnalyticsParameterTypeGeneric<float[]>
{
    public override string DataTypeJsonAlias() => "number[]";
}
