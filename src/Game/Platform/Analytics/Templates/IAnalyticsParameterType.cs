namespace Talvik.Analytics;

/// <summary>An example of a parameter's value, which stands in when nobody has a real one.</summary>
public interface IAnalyticsParameterType
{
    Type DataType();
    object? GenericData();

    /// <summary>The type as JSON calls it.</summary>
    string DataTypeJsonAlias();
}
