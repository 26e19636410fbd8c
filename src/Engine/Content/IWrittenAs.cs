namespace Engine.Content;

/// <summary>Lets a type have a form of its own in content files: it is written there like another type and made from that.</summary>
/// <typeparam name="TSelf">The type itself.</typeparam>
/// <typeparam name="TWritten">Any type that files can hold: a text, a number, a list, a record.</typeparam>
public interface IWrittenAs<TSelf, TWritten> where TSelf : IWrittenAs<TSelf, TWritten>
{
    /// <summary>A `FormatException` is reported to the author with file and line.</summary>
    static abstract TSelf FromWritten(TWritten written);
}
