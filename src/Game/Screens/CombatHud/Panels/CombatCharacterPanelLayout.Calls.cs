using Engine.Content;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Heroes to whom foes have done something that the player can help. Whoever was called wears the word of their own card, and whoever is caught asks
// for one of the cards with a shovel. Once a friend is coming they ask no more, and only what is left to clear away is seen.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Answer = "Answer!", Free = "Free me!";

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
            if (load == null) sign.Show(hero.Stats, panel.Advice.Call!.PartLeft, Answer, isMarked: false);
            else sign.Show(hero.Stats, word: hero.IsBeingFreed ? "" : Free, answer: BlowAnswer.Strike);
            sign.ShowRest(load?.HealthShare);
        }
        while (signs < _heroSigns.Length) _heroSigns[signs++].Show(who: null);
    }
}
