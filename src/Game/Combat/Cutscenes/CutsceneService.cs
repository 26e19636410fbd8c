using Engine.Diagnostics;
using Engine.Streams;
using R3;
using Talvik.Common.Maths;
using Talvik.Time;

namespace Talvik.Cutscenes;

/// <summary>
/// Lets the handler of its kind play a cutscene, and tells whether one runs. The game stands still meanwhile, so that nothing happens to the
/// squad behind it.
/// </summary>
public sealed class CutsceneService(TimeService timeService)
{
    private readonly Dictionary<CutsceneType, ICutsceneHandler> _cutsceneHandlers = [];
    private readonly CurrentValue<bool> _cutsceneActive = new(false);
    private ICutsceneHandler? _playing;

    public bool IsCutsceneActive => _cutsceneActive.Value;
    public Observable<bool> ObserveCutsceneActive => _cutsceneActive;

    public void RegisterCutsceneHandler(ICutsceneHandler handler)
    {
        if (!_cutsceneHandlers.TryAdd(handler.CutsceneType, handler)) Log.Warning("Duplicate cutscene handlers");
    }

    /// <summary>Ends the cutscene that the handler was playing; else no ability could ever be cast again.</summary>
    public void UnregisterCutsceneHandler(ICutsceneHandler handler)
    {
        if (_cutsceneHandlers.Remove(handler.CutsceneType, out var removed) && removed == _playing) End();
    }

    /// <summary>Without a handler for the cutscene's kind, the callback runs at once.</summary>
    public void TriggerCutscene(BaseCutsceneData cutsceneData, Action callback)
    {
        if (!_cutsceneHandlers.TryGetValue(cutsceneData.CutsceneType, out var handler))
        {
            callback();
            return;
        }
        _playing = handler;
        _cutsceneActive.Value = true;
        timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, 0));
        handler.StatCutscene(cutsceneData, () =>
        {
            End();
            callback();
        });
    }

    private void End()
    {
        _playing = null;
        timeService.TimeScaleFactor.RemoveFactor(this, this);
        _cutsceneActive.Value = false;
    }
}
