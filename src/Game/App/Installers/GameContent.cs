using Engine.Content;

namespace Talvik.Installers;

/// <summary>All that is authored for this game.</summary>
public static class GameContent
{
    /// <summary>Not assets: the services that need these files read them.</summary>
    private const string BackendFolder = "config/backend";

    public static ContentLibrary Load(string folder) => ContentLibrary.Load(folder, [typeof(GameContent).Assembly], [new FolderFormat(BackendFolder)]);
}
