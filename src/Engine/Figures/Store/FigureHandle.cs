namespace Engine.Figures.Store;

/// <summary>A figure that was asked for. It can be kept and shown at once; the picture follows when it is built.</summary>
public sealed class FigureHandle
{
    internal FigureHandle(Task<PackedFigure> ready) => Ready = ready;

    /// <summary>Ends when the figure is built. It fails if building did.</summary>
    public Task<PackedFigure> Ready { get; }

    /// <summary>Nothing as long as the figure is being built.</summary>
    public PackedFigure? Figure => Ready.IsCompletedSuccessfully ? Ready.Result : null;

    /// <summary>Stands still until the figure is built: for tools and tests, never for the game.</summary>
    public PackedFigure Wait() => Ready.GetAwaiter().GetResult();
}
