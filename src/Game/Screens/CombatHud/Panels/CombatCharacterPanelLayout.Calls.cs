using Engine.Content;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// A hero to whom foes have done something that the player can help. Whoever was called wears the word of their own card. Of those who are caught one
// asks for a card with a shovel, as long as there is any: it gets out all. While a foe speaks that is only a shovel.
public sealed partial class CombatCharacterPanelLayout
{
    private const string Answer = "Answer!", Free = "Free me!";

    [Authored(Required = true)] private StopSign _heroSign = null!;

    private void ShowHeroSign()
    {
        if (_spawnedViewModels.Find(static panel => panel.Advice.Call != null) is { Advice.Call: { } call, Ability.AbilitySource.Stats: var called })
            _heroSign.Show(called, call.PartLeft, Answer, isMarked: false);
        else _heroSign.Show(_spawnedViewModels.Exists(static panel => panel.Advice.Says == CardSays.Frees) ? _cardAdviceService.Caught?.Stats : null,
            word: _blowAnswerService.IsAsking ? "" : Free, answer: BlowAnswer.Strike);
    }
}
