using Engine.Diagnostics;
using Engine.Figures.Recipes;
using Engine.Files;

namespace Engine.Figures.Store;

/// <summary>Gives out figures and rooms by name. Workers build each once, and keep it on disk for the next time.</summary>
/// <param name="folder">Where finished figures are kept; without one they are built anew in every run.</param>
public sealed class FigureStore(RecipeBook book, FigureProfile profile, string? folder) : IDisposable
{
    /// <summary>
    /// Rooms are large and many, so only those asked for last are kept: enough for the rooms behind a fork and the way home.
    /// </summary>
    private const int RoomsKept = 12;

    private readonly Dictionary<FigureRequest, FigureHandle> _handles = [];

    /// <summary>The one asked for last stands at the end.</summary>
    private readonly List<FigureRequest> _rooms = [];
    private readonly FigureWorkshop _workshop = new(book, profile);
    private readonly CancellationTokenSource _closed = new();

    /// <summary>Held while a finished figure is put into the folder.</summary>
    private readonly Lock _writing = new();

    /// <summary>Workers are still building something that was asked for.</summary>
    public bool IsBusy
    {
        get
        {
            lock (_handles) return _handles.Values.Any(static handle => !handle.Ready.IsCompleted);
        }
    }

    /// <param name="detail">
    /// Factor on all segment counts, if the profile has none of its own: 1.7 for portraits, about 0.8 for scenes.
    /// </param>
    public FigureHandle Figure(string name, float detail = 0.8f) => Get(new FigureRequest(name, profile.FigureDetail ?? detail, null));

    /// <param name="towardsSun">A room keeps the light of its lamps and the shadows in this sun.</param>
    public FigureHandle Room(string name, Vector3 towardsSun) => Get(new FigureRequest(name, profile.RoomDetail, towardsSun));

    /// <summary>
    /// Leaves the folder in peace, which may be deleted next. What is still being built is not waited for, since that can take seconds.
    /// </summary>
    public void Dispose()
    {
        _closed.Cancel();
        lock (_writing)
        {
            // Whoever is writing has finished.
        }
    }

    private FigureHandle Get(FigureRequest request)
    {
        book.Find(request.Name); // a wrong name is told to whoever asks
        lock (_handles)
        {
            if (request.IsRoom) NoteRoom(request);
            return _handles.TryGetValue(request, out var handle) ? handle : _handles[request] = Begin(request);
        }
    }

    private FigureHandle Begin(FigureRequest request) => new(Task.Run(() => Make(request), _closed.Token));

    /// <summary>A room that is forgotten here stays with whoever still shows it.</summary>
    private void NoteRoom(FigureRequest request)
    {
        _rooms.Remove(request);
        _rooms.Add(request);
        if (_rooms.Count <= RoomsKept) return;
        _handles.Remove(_rooms[0]);
        _rooms.RemoveAt(0);
    }

    private PackedFigure Make(FigureRequest request)
    {
        try
        {
            return folder == null ? _workshop.Build(request) : Load(request, folder);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, request.Name); // whoever only shows the figure never awaits it
            throw;
        }
    }

    private PackedFigure Load(FigureRequest request, string folder)
    {
        string path = Path.Combine(folder, $"{request.Name}-{KeptFile.StampOf($"{profile} {request}"):x32}.figure");
        var stamp = RecipeStamp.Of(book, request.Name);
        if (KeptFile.Read<byte>(path, stamp) is { } kept) return FigureFormat.Read(kept);
        var built = _workshop.Build(request);
        var bytes = FigureFormat.Write(built);
        lock (_writing)
            if (!_closed.IsCancellationRequested) KeptFile.Write(path, stamp, bytes);
        return built;
    }
}
