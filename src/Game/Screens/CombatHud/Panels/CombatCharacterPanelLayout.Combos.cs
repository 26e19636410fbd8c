namespace Talvik.Screens.CombatHud;

// A card that would set off a combo wears the sign of what sticks to the foes, and the number of those on whom it would. It is no request:
// the player decides whether that is enough.
public sealed partial class CombatCharacterPanelLayout
{
    private void ShowCombos()
    {
        foreach (var panel in _spawnedViewModels)
        {
            var (combo, count) = panel.ReadyAbility is { } card ? _combatService.FindCombos(card) : default;
            panel.ShowCombo(combo?.RequiredStatusEffect?.EffectIcon, count);
        }
    }
}
