using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Values;
using R3;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Lets the current squad stand on formation slots, each hero on a ring in the colour of their clique.</summary>
public sealed class SquadFormation : Behaviour
{
    [Authored(Required = true)] private FormationSlotViewModel _slotTemplate = null!;

    /// <summary>The position of each squad slot, from the first.</summary>
    [Authored(Required = true)] private Vector3[] _offsets = [];

    [Inject] private readonly SquadService _squadService = null!;
    [Inject("noElement")] private readonly Colour _noElementColour;

    private readonly ViewList<FormationSlotModel> _slots = new();

    protected override void OnStarted() => Keep(_squadService.ObserveCurrentSquadCharacters().Subscribe(squad =>
        _slots.Show([.. _offsets.Select((offset, slot) => CreateSlot(offset, squad.ElementAtOrDefault(slot)))], _slotTemplate, Object)));

    private FormationSlotModel CreateSlot(Vector3 offset, CharacterConfig? hero) => new()
    {
        Offset = offset,
        CharacterPrefab = hero?.VisualsTemplate,
        Colour = hero?.StatsConfig?.Type?.Colour ?? _noElementColour,
    };
}
