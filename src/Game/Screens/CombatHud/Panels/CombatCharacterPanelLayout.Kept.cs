using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Where several cards answer a great blow, some are better kept for the next one. They say so, since they are ready.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Why a card that stops some of a bunch is not asked for: another one stops more of them.</summary>
    private const string OnlyOne = "Only one", OnlySome = "Only some";

    /// <summary>Why a card that makes foes dizzy is not asked to break a shield: another one does it as well.</summary>
    private const string BetterKept = "Keep it";

    /// <summary>
    /// Of a bunch that strikes together one card may stop several. Only those that stop most of them are asked for. Who was asked already is not sent
    /// away when the bunch moves.
    /// </summary>
    private void LeaveBunchToTheBest(List<CardLine[]> answers, Ability[] blows)
    {
        bool[] areBunch = Array.ConvertAll(blows, static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Strike);
        if (!areBunch.Contains(true)) return;
        int most = answers.Select(CountStopped).DefaultIfEmpty().Max(); // there may be no cards yet
        if (most < 2) return;
        foreach (var (place, card) in answers.Index())
        {
            int stopped = CountStopped(card);
            if (stopped == most || _spawnedViewModels[place].IsAsked) continue;
            string? reason = stopped switch { 0 => null, 1 => OnlyOne, _ => OnlySome };
            for (int i = 0; i < card.Length; i++)
                if (areBunch[i]) card[i] = new(null, reason);
        }

        int CountStopped(CardLine[] card) => card.Where((answer, i) => areBunch[i] && answer.Use == BlowAnswer.Stop).Count();
    }

    /// <summary>Any card breaks a shield, and only some stop what comes after it.</summary>
    private void LeaveShieldsToOthers(List<CardLine[]> answers, Ability[] blows)
    {
        for (int i = 0; i < blows.Length; i++)
        {
            var breaking = answers.Index().Where(card => card.Item.Length > 0 && card.Item[i].Use == BlowAnswer.Strike).ToLookup(card => Stuns(card.Index));
            if (!breaking[false].Any()) continue;
            foreach (var (place, card) in breaking[true])
                if (!_spawnedViewModels[place].IsAsked) card[i] = new(null, BetterKept);
        }

        bool Stuns(int place) => GreatBlows.Stuns(_spawnedViewModels[place].Ability!);
    }
}
