using Engine.Streams;
using R3;

namespace Talvik.Chests;

// STAND-IN: the loot of a run and its end, which is played on a stage
public sealed class ChestService
{
    private readonly CurrentValue<object?> _dungeonResultAnimationModel = new(null);

    public Observable<Unit> ObserveChestOpened() => Observable.Never<Unit>();

    public Observable<object?> ObserveDungeonResultAnimationModel() => _dungeonResultAnimationModel;
}
