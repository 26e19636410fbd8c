/*
 * Offers switches for flags in CombatConfig, a button that kills all enemies and a choice of
 * ability VFX settings. The switches go through the config service and follow the record, while
 * the button acts directly on the enemies the combat service lists.
 */
using Engine.Injection;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.DebugTools.Pages;

public sealed class DebugCombat() : DebugPage("Combat")
{
    [Inject] private IConfigService _configService = null!;
    [Inject] private IPartyService _partyService = null!;
    [Inject] private CombatService _combatService = null!;
    [Inject] private AbilityVFXService _abilityVFXService = null!;

    public void KillAllEnemies()
    {
        // Null if there is no local party or it has no members; the damage is then sent without a
        // source.
        var killer = _partyService.LocalPlayerPartyValue?.Members.FirstOrDefault()?.Stats;
        foreach (var enemy in _combatService.AllEnemies)
        {
            // The shield counts too, so 80 health and 30 shield give a change of -110.
            float all = enemy.Health + enemy.Shield;
            enemy.ModifyHealth(new HealthChangedSource(killer, -all) { IgnoreEvasion = true, IgnoreDefence = true });
        }
    }

    protected override void AddRows()
    {
        Flag("Invincible Player", config => config.InvinciblePlayer, (config, on) => config with { InvinciblePlayer = on });
        Flag("Enable Combo Targeting", config => config.EnableComboTargeting, (config, on) => config with { EnableComboTargeting = on });
        Flag("Disable Movement Lock", config => config.DisableMovementLock, (config, on) => config with { DisableMovementLock = on });
        AddButton("Kill All Enemies", KillAllEnemies);
        Flag("Enable ShowTime", config => config.EnableShowTime, (config, on) => config with { EnableShowTime = on });
        AddDropdown("Ability VFX Settings", _abilityVFXService.GetSettingsOptions(), id => id, _abilityVFXService.ChangeSettings);
    }

    /// <summary>
    /// Fixes the record type, so the callers' lambdas need no type arguments.
    /// </summary>
    private void Flag(string label, Func<CombatConfig, bool> read, Func<CombatConfig, bool, CombatConfig> write) =>
        AddToggle(label, _configService, read, write);
}
