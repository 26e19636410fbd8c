using Engine.Figures;
using Engine.Injection;
using Talvik.Files;

namespace Talvik.Host;

public sealed record HostOptions
{
    public required GameFolders Folders { get; init; }

    /// <summary>How finely figures are built. Without it none are: the game goes on unseen, as tests want it.</summary>
    public FigureProfile? Figures { get; init; }

    /// <summary>Bindings that replace those of the game, for tests.</summary>
    public Action<Bindings>? Rebind { get; init; }
}
