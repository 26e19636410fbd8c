using Engine.Content;
using Engine.Diagnostics;

namespace Talvik.Common.Data;

/// <summary>Identifies an authored record. Files carry its text; comparisons use the GUID alone.</summary>
public struct SerializableGuid(Guid guid) : IEquatable<SerializableGuid>, IWrittenAs<SerializableGuid, string>
{
    /// <summary>Lower-case hexadecimal digits in groups of 8, 4, 4, 4 and 12.</summary>
    private string? _serializedGuid;
    private Guid _guid = guid;

    public static SerializableGuid NewGuid() => new(Guid.NewGuid());

    /// <summary>Authors may write a label such as "#3" for a GUID: the same label gives the same one.</summary>
    public static SerializableGuid FromWritten(string written)
    {
        if (written.StartsWith('#')) return StableId.FromName(written);
        var guid = new SerializableGuid { _serializedGuid = written };
        guid.OnAfterDeserialize();
        return guid;
    }

    public void OnBeforeSerialize() => _serializedGuid = _guid.ToString();

    public void OnAfterDeserialize()
    {
        if (Guid.TryParse(_serializedGuid, out _guid)) return;
        Log.Warning($"Attempted to parse invalid GUID string '{_serializedGuid}'. GUID will set to System.Guid.Empty");
    }

    public readonly bool Equals(SerializableGuid other) => _guid == other._guid;
    public override readonly bool Equals(object? other) => other is SerializableGuid guid && Equals(guid);
    public override readonly int GetHashCode() => _guid.GetHashCode();
    public override readonly string ToString() => _guid.ToString();

    public static bool operator ==(SerializableGuid a, SerializableGuid b) => a.Equals(b);
    public static bool operator !=(SerializableGuid a, SerializableGuid b) => !a.Equals(b);

    public static implicit operator SerializableGuid(Guid guid) => new(guid);
    public static implicit operator Guid(SerializableGuid guid) => guid._guid;
    public static implicit operator SerializableGuid(string text) => new(Guid.Parse(text));
    public static implicit operator string(SerializableGuid guid) => guid.ToString();
}
