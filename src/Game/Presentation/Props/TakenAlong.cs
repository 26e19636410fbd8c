using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Dialogue;
using Talvik.Inventory;

namespace Talvik.Presentation.Props;

/// <summary>Something in a room that the squad takes along while it speaks of it. Whoever has it at home finds the place empty.</summary>
public sealed class TakenAlong : Behaviour
{
    /// <summary>What it is called at home.</summary>
    [Authored(Required = true)] private InventoryItemDefinition _item = null!;

    /// <summary>It is lifted up as this talk begins, and gone when it is over.</summary>
    [Authored(Required = true)] private DialogueGraph _talk = null!;

    /// <summary>How it comes up, and how it goes to the squad.</summary>
    [Authored(Required = true)] private AbstractTweener _rise = null!, _leave = null!;

    [Authored] private AudioDefinition? _riseSound;
    [Authored] private AbilityVisualEffect? _farewell;

    [Inject] private readonly AudioService _audioService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;

    protected override void OnStarted()
    {
        if (_inventoryService.GetItemQuantity(_item) > 0) Object.Active = false;
        else Keep(_dialogueService.ObserveDialogue.Select(talk => talk == _talk).DistinctUntilChanged().SkipWhile(static isTaken => !isTaken)
            .Subscribe(isTaken => (isTaken ? Rise() : Leave()).Detach()));
    }

    private Task Rise()
    {
        _audioService.PlaySFX(_riseSound);
        return _rise.PlayTask();
    }

    private async Task Leave()
    {
        await _leave.PlayTask();
        if (IsDestroyed) return; // they have left the room
        _farewell?.Copy(_leave.Transform.Position, Quaternion.Identity).SetupVFX();
        Object.Active = false;
    }
}
