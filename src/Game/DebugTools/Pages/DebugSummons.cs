/*
 * Unlocks summons, either all of them or the one picked in a dropdown, and asks for a save with
 * each unlock. The dropdown writes its pick into a stream; the unlock button reads it when
 * pressed, and the button's state follows it.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Summons;

namespace Talvik.DebugTools.Pages;

public sealed class DebugSummons() : DebugPage("Summons")
{
    [Inject] private SummonService _summonService = null!;

    private readonly CurrentValue<SummonAbility?> _currentSummon = new(null);

    public void UnlockAllSummons()
    {
        foreach (var summon in _summonService.GetAllSummonAbilities()) _summonService.UnlockSummon(summon, updateSave: true);
    }

    public void UnlockSummon()
    {
        if (_currentSummon.Value is { } summon) _summonService.UnlockSummon(summon, updateSave: true);
    }

    protected override void AddRows()
    {
        var summons = _summonService.GetAllSummonAbilities();
        // Set before the rows exist, so the button has a summon before anything is picked. An
        // empty list leaves null, and unlocking then does nothing.
        _currentSummon.Value = summons.FirstOrDefault();
        AddButton("Unlock all summons", UnlockAllSummons);
        AddDropdown("Summon", summons, summon => summon.SummonModule?.SummonName ?? "", summon => _currentSummon.Value = summon);
        int unlock = AddButton("Unlock", UnlockSummon);
        // Switch drops the state of the summon picked before, so only the present pick counts. A
        // locked one gives true, an unlocked one or none gives false.
        Follow(_currentSummon.Select(ObserveLocked).Switch(), isLocked => Menu.ConfigureButton(unlock, isLocked));
    }

    private Observable<bool> ObserveLocked(SummonAbility? summon) =>
        summon == null ? Observable.Return(false) : _summonService.ObserveSummonState(summon).Select(state => !state.Unlocked);
}
