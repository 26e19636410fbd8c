using Engine.Streams;
using R3;

namespace Talvik.Rewards;

// STAND-IN: rewards and their screens, one of which shows a new hero
public sealed class RewardService
{
    private readonly CurrentValue<object?> _characterUnlockModel = new(null);

    public Observable<object?> ObserveCharacterUnlockModel() => _characterUnlockModel;
}
