using Engine.Streams;
using R3;

namespace Talvik.Rewards;

// STAND-IN: rewards and their screens. Two have a stage of their own: a new hero, and a chest that opens
public sealed class RewardService
{
    private readonly CurrentValue<object?> _characterUnlockModel = new(null);

    public Observable<object?> ObserveCharacterUnlockModel() => _characterUnlockModel;
}
