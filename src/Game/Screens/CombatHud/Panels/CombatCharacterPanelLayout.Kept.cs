using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

// Where several cards answer a great blow, some are better kept for the next one. Who was asked already is not sent away when fighters move.
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>If a blow can be healed or stopped, healing is asked for. But whoever was told to stop it may wait for that.</summary>
    private void LeaveToHealers(BlowAnswer?[] answers, Ability blow)
    {
        if (GreatBlows.AnswerTo(blow) != BlowAnswer.Heal || !answers.Contains(BlowAnswer.Heal)) return;
        var other = blow == _toBeStopped ? BlowAnswer.Heal : BlowAnswer.Stop;
        for (int card = 0; card < answers.Length; card++)
            if (answers[card] == other) answers[card] = null;
    }

    /// <summary>Any card breaks a shield, and only some stop what comes after it.</summary>
    private void LeaveShieldsToOthers(BlowAnswer?[] answers)
    {
        bool[] areKept = [.. answers.Select((answer, card) => answer == BlowAnswer.Strike && GreatBlows.Stuns(_spawnedViewModels[card].Ability!))];
        if (!answers.Where((answer, card) => answer == BlowAnswer.Strike && !areKept[card]).Any()) return;
        for (int card = 0; card < answers.Length; card++)
            if (areKept[card] && !_spawnedViewModels[card].IsAsked) answers[card] = null;
    }

    /// <summary>Of a bunch that strikes together one card may stop several. Only those that stop most of them are asked for.</summary>
    private void LeaveBunchToTheBest(Danger[] dangers)
    {
        var bunch = Array.FindAll(dangers, static danger => GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Strike);
        int[] stopped = [.. _spawnedViewModels.Select((_, card) => bunch.Count(danger => danger.Answers[card] == BlowAnswer.Stop))];
        int most = stopped.DefaultIfEmpty().Max(); // there may be no cards yet
        for (int card = 0; card < stopped.Length; card++)
            if (stopped[card] < most && !_spawnedViewModels[card].IsAsked)
                foreach (var danger in bunch) danger.Answers[card] = null;
    }
}
