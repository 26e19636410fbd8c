namespace Engine.Content;

/// <summary>Reads files that are written in a form of their own, such as pictures and figures.</summary>
public interface IContentFormat
{
    /// <param name="path">In the content folder, with slashes.</param>
    bool Reads(string path);

    /// <summary>
    /// Adds the assets that the file holds and reports its mistakes; a `FormatException` is reported too. Runs on several workers at once.
    /// </summary>
    void Read(ContentFile file);
}
