using Engine.Streams;
using R3;

namespace Talvik.Chests;

// STAND-IN: the awards and screens at the end of a run
public sealed partial class ChestService
{
    private readonly Event<Unit> _dungeonFinished = new();
    private readonly CurrentValue<DungeonResultAnimationModel?> _dungeonResultAnimationModel = new(null);
    private int _timesRevived, _reviveLimit;
    private bool _revivesEnabled;

    public Observable<Unit> ObserveDungeonFinished => _dungeonFinished;
    public bool CanRevive => _revivesEnabled && _timesRevived < _reviveLimit;
    public Observable<DungeonResultAnimationModel?> ObserveDungeonResultAnimationModel() => _dungeonResultAnimationModel;
    public void EnableRevives(bool enabled) => _revivesEnabled = enabled;
    public void DungeonFinished(bool cleared) => _dungeonFinished.Publish(Unit.Default);
    public void ShowDungeonResult(Action<bool> callback) { }
    public void HideRewardSummary() => _dungeonResultAnimationModel.Value = null;
}
