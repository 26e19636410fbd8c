using Engine.Streams;
using R3;

namespace Talvik.Settings;

// STAND-IN: the player's settings, which keep this with the volumes and the game's speed
/// <summary>Remembers whether the game plays by itself.</summary>
public sealed class SettingsService
{
    private readonly CurrentValue<bool> _autoPlayActive = new(false);

    public Observable<bool> ObserveAutoPlayActive() => _autoPlayActive;
    public void SetAutoPlayActive(bool active) => _autoPlayActive.Value = active;
}
