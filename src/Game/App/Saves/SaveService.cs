using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Files;
using Talvik.Time;

namespace Talvik.Saves;

/// <summary>Keeps all progress in one file: gathers it from the services that have some, and hands it back when the game starts.</summary>
public sealed class SaveService(LocalFileHandler localFileHandler, TimeService timeService) : IDisposable
{
    public const string SaveFileName = "talvik.cfg";
    public const int SaveVersion = 1;

    private readonly CurrentValue<bool> _savesEnabled = new(true), _isFailing = new(false);
    private readonly CurrentValue<DateTime?> _installTime = new(null);
    private readonly CompositeDisposable _disposables = [];
    private List<ISaveHandler>? _saveHandlers;
    private bool _loaded;

    /// <summary>Answers all who have asked for a save since the last one was gathered.</summary>
    private TaskCompletionSource? _request;

    public Observable<bool> ObserveSavesEnabled => _savesEnabled;

    /// <summary>Whether the last save has failed. Tells it after each.</summary>
    public Observable<bool> ObserveFailing => _isFailing;

    private static string FileName => Path.Combine(LocalFileHandler.InternalStorage, SaveFileName);

    /// <summary>Silent until the save has been loaded.</summary>
    public Observable<DateTime> ObserveInstallTime() => _installTime.Where(time => time.HasValue).Select(time => time!.Value);

    /// <summary>
    /// Finding out how the save's records are written takes a tenth of a second at the first use. A worker can do it while the title shows.
    /// </summary>
    public static void WarmUp()
    {
        var json = new JSONService();
        byte[] save = json.Serialise(new SaveData());
        json.Deserialise<SaveData>(save);
        json.HasUnknownKeys<SaveData>(save);
    }

    /// <param name="saveHandlers">In the order in which they write and load.</param>
    public void Initialise(List<ISaveHandler> saveHandlers) => _saveHandlers = saveHandlers;

    /// <summary>Reads the file and hands it out. Tells when every service has been given its part.</summary>
    public Observable<Unit> Load() => LoadAll().ToObservable();

    /// <summary>
    /// Saves at the end of this frame, once for all who ask in it, whether or not anybody listens to the answer. Saves asked for
    /// before everything is loaded wait until then: what is not loaded yet would be lost.
    /// </summary>
    public Observable<Unit> Save()
    {
        if (_saveHandlers == null) return Observable.Return(Unit.Default);
        if (_request == null)
        {
            _request = new TaskCompletionSource();
            if (_loaded) SaveAtEndOfFrame().Detach();
        }
        return _request.Task.ToObservable();
    }

    /// <summary>While saves are off the file says so, and each start is a new game.</summary>
    public void SetSavesEnabled(bool enabled)
    {
        _savesEnabled.Value = enabled;
        Save();
    }

    /// <summary>
    /// Saves once more and returns when it is on the disk, for the end of the program. That also keeps what no save was asked for, such
    /// as settings on an open screen, and makes up for a save that failed.
    /// </summary>
    public void Finish()
    {
        if (_loaded)
        {
            _saveHandlers!.ForEach(Settle);
            Save();
            SaveNow().Detach();
        }
        LocalFileHandler.FinishWriting();
    }

    public void Dispose() => _disposables.Dispose();

    /// <summary>A service that fails here does not keep the last save from being made.</summary>
    private static void Settle(ISaveHandler handler)
    {
        try
        {
            handler.Settle();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, handler);
        }
    }

    private async Task SaveAtEndOfFrame()
    {
        await Wait.EndOfFrame();
        await SaveNow();
    }

    private async Task SaveNow()
    {
        if (_request is not { } request) return;
        _request = null;
        try
        {
            await localFileHandler.Save(Gather(), FileName).LastAsync();
            _isFailing.Value = false;
            request.SetResult();
        }
        catch (Exception exception)
        {
            _isFailing.Value = true;
            request.SetException(exception);
        }
    }

    private SaveData Gather()
    {
        var saveData = new SaveData { Enabled = _savesEnabled.Value, Version = SaveVersion, InstallTime = _installTime.Value };
        foreach (var handler in _saveHandlers!)
        {
            try
            {
                handler.GetSaveData(saveData);
            }
            catch (Exception exception) // the file on the disk stays: half a save would lose the other half
            {
                Log.Error($"Nothing is saved: {handler.GetType().Name} failed, {exception.Message}");
                throw;
            }
        }
        return saveData;
    }

    private async Task LoadAll()
    {
        var saveData = await localFileHandler.Load<SaveData>(FileName, WhyNotOurs).FirstAsync();
        if (saveData != null) _savesEnabled.Value = saveData.Enabled;
        if (!_savesEnabled.Value) saveData = null;
        _installTime.Value = saveData?.InstallTime ?? timeService.Now;
        HandOut(saveData);
        _loaded = true;
        if (_request != null) SaveAtEndOfFrame().Detach();
    }

    private static string? WhyNotOurs(SaveData found) =>
        found.Version == SaveVersion
            ? null
            : $"Save version ({found.Version}) does not match game version ({SaveVersion}). Resetting save.";

    private void HandOut(SaveData? saveData)
    {
        bool complete = true;
        foreach (var handler in _saveHandlers!)
        {
            try
            {
                _disposables.Add(handler.LoadSaveData(saveData).Subscribe());
            }
            catch (Exception exception)
            {
                Log.Error($"{handler.GetType().Name} could not load, {exception.Message}");
                complete = false;
            }
        }
        if (!complete && saveData != null) LocalFileHandler.KeepCopy(FileName); // the next save holds only what was understood
    }
}
