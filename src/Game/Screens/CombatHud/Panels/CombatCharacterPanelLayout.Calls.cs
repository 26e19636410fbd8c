using Engine.Content;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Heroes to whom foes have done something that the player can help. Whoever was called wears the word of their own card, and whoever lies under something the
// shovel of those cards whose heroes can dig, so small that it stays over the right head.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Answer = "Answer!";

    /// <summary>As many heroes wear one.</summary>
    [Authored] private StopSign[] _heroSigns = [];

    private void ShowHeroSigns()
    {
        int signs = 0;
        foreach (var panel in _spawnedViewModels)
        {
            if (signs >= _heroSigns.Length) break;
            if (panel.Ability?.AbilitySource.Character is not { Stats.IsDead: false } hero) continue;
            var load = hero.Load;
            if (load == null && panel.Advice.Call == null) continue;
            var sign = _heroSigns[signs++];
            sign.Show(hero.Stats, panel.Advice.Call?.PartLeft ?? 0, load == null ? Answer : "", load == null ? BlowAnswer.Stop : BlowAnswer.Strike, isMarked: load != null);
            sign.ShowRest(load?.HealthShare);
        }
        while (signs < _heroSigns.Length) _heroSigns[signs++].Show(who: null);
    }
}
