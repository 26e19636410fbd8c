using Engine.Content;

namespace Talvik.Common.Data;

/// <summary>
/// An authored value that can be switched off without being forgotten. Files hold the value alone, and leave out one that is off.
/// </summary>
public struct SerializedOptional<T>(T? value) : IWrittenAs<SerializedOptional<T>, T> where T : struct
{
    /// <summary>Whether the value is in force.</summary>
    private bool _hasValue = value.HasValue;

    /// <summary>Kept while it is not in force.</summary>
    private T _value = value.GetValueOrDefault();

    public readonly bool HasValue => _hasValue;
    public readonly T Value => _value;

    public static SerializedOptional<T> DisabledWithValue(T value) => new(value) { _hasValue = false };

    public static SerializedOptional<T> FromWritten(T written) => new(written);

    public static implicit operator T?(SerializedOptional<T> optional) => optional._hasValue ? optional._value : null;
    public static implicit operator SerializedOptional<T>(T? value) => new(value);
}

public static class SerializedOptional
{
    public static SerializedOptional<T> DisabledWithValue<T>(T value) where T : struct => SerializedOptional<T>.DisabledWithValue(value);

    /// <summary>The names under which its parts are stored.</summary>
    public static class Fields
    {
        public const string HasValue = "_hasValue";
        public const string Value = "_value";
    }
}
