using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Plain hits bounce off some foes for a while. Players then see a bar that hardly moves, and have to know that cards still count.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Plain hits that bounce off before anybody could read a word about it.</summary>
    private const int Few = 2;

    private const string OnlyCards = "Only cards!";

    /// <param name="isAsked">The player has to answer a great blow first.</param>
    private void ShowBlocks(bool isAsked)
    {
        if (!_isOpeningShown) _openSign?.Show(isAsked ? null : FindBlockingFoe(), word: OnlyCards);
    }

    private BaseStats? FindBlockingFoe()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (foe is { IsDead: false, AttackBlocks: > Few }) return foe;
        return null;
    }
}
