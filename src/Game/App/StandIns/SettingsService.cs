using Engine.Streams;
using R3;

namespace Talvik.Settings;

// STAND-IN: the player's settings, which keep this with the volumes
/// <summary>Remembers whether the game plays by itself, and how fast.</summary>
public sealed class SettingsService
{
    private readonly CurrentValue<bool> _autoPlayActive = new(false);
    private readonly CurrentValue<float> _gameSpeed = new(1);

    public Observable<bool> ObserveAutoPlayActive() => _autoPlayActive;
    public void SetAutoPlayActive(bool active) => _autoPlayActive.Value = active;

    public Observable<float> ObserveBaseGameSpeed() => _gameSpeed;
    public void SetGameSpeed(float speed) => _gameSpeed.Value = speed;
}
