using Engine.Content;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Player;
using Talvik.Tutorials;

namespace Talvik.Hub;

/// <summary>A building without a feature yet. It opens by the player's level alone, and says that there is more to come.</summary>
public sealed class DummyHubInteraction : HubInteraction
{
    /// <summary>The player level from which it answers clicks, counted from 0.</summary>
    [Authored] private int _unlockLevel;

    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    private readonly CurrentValue<HubInteractionState> _state = new(HubInteractionState.Locked);

    public override HubInteractionState InteractionState => _state.Value;
    public override string UnlockText => UnlocksAt(_unlockLevel);

    public override Observable<HubInteractionState> ObserveInteractionState() => _state;

    public override void Interact() => _ftueService.ShowEndGamePopup();

    public override void Unlock()
    {
    }

    protected override void OnCreated() => Keep(_playerService.ObservePlayerLevel()
        .Select(level => level >= _unlockLevel ? HubInteractionState.Unlocked : HubInteractionState.Locked).DistinctUntilChanged()
        .Subscribe(state => ShowMaterial(_state.Value = state)));
}
