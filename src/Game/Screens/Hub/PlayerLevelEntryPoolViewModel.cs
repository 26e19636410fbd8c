using Talvik.Player;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>The levels of the track, the first one lowest.</summary>
public sealed class PlayerLevelEntryPoolViewModel : ViewModelPool<PlayerLevelEntryModel>
{
    protected override void OnModelChanged()
    {
        base.OnModelChanged();
        for (int i = 0; GetSpawnedChildByIndex(i) is { } entry; i++) entry.Object.Order = 0;
    }
}
