using Talvik.Abilities;

namespace Talvik.Fight;

/// <summary>A great blow that is wound up, and who can do what about it.</summary>
public sealed class Danger(Ability blow)
{
    private BlowAnswer?[] _answers = [], _lacks = [];

    public Ability Blow => blow;

    /// <summary>Somebody still has to answer it, or is free to take it.</summary>
    public bool IsOpen { get; internal set; }

    /// <summary>It hurts nobody, and players may have what its maker holds.</summary>
    public bool IsGift { get; } = GreatBlows.IsGift(blow);

    /// <summary>
    /// What the card of each hero does about it, by their place in the squad. None if that is nothing, or it is not ready, or was so too late to be
    /// read.
    /// </summary>
    public IReadOnlyList<BlowAnswer?> Answers => _answers;

    /// <summary>The same for cards that would do it if they were ready. None while any other card does.</summary>
    public IReadOnlyList<BlowAnswer?> Lacks => _lacks;

    public bool IsAnyLacking => Array.Exists(_lacks, static lack => lack != null);

    /// <summary>Whether it asks for a deed, and some card does it.</summary>
    public bool IsAnswerable => IsOpen && GreatBlows.AnswerTo(blow) != BlowAnswer.Wait && Array.Exists(_answers, static answer => answer != null);

    /// <summary>What it will take from the squad, in shares of a hero's health.</summary>
    public float Cost { get; internal set; }

    /// <summary>Whether a card or potion answers it now.</summary>
    public bool HasHelp { get; internal set; }

    /// <summary>The same, or one that will be ready in time.</summary>
    public bool HasHope { get; internal set; }

    /// <summary>
    /// Whether it will land whatever the player presses. Then its ring is seen as well as any, since nobody is to be hit unawares, but no sign asks
    /// for what cannot be done.
    /// </summary>
    public bool IsLost => IsOpen && Call != BlowAnswer.Wait && !HasHope;

    /// <summary>What its sign asks for.</summary>
    public BlowAnswer Call => GreatBlows.CallOf(blow);

    /// <summary>Whether somebody can answer it, and is paid double for doing so in the last part of its clock.</summary>
    public bool PaysLate => PaysAtAll && GreatBlows.PaysLate(blow);

    /// <summary>The same for mana, before that part.</summary>
    public bool PaysAtAll => GreatBlows.PaysAtAll(blow) && _answers.Contains(Call == BlowAnswer.Either ? BlowAnswer.Stop : Call);

    /// <summary>As a share of its clock.</summary>
    public float TimeLeft => blow.RemainingCharge / blow.CastTime;

    /// <summary>When it was last seen to be as good as stopped. None once that has come to nothing.</summary>
    internal double? AnsweredAt { get; set; }

    /// <summary>Whether it has waited for somebody else then. It does so once.</summary>
    internal bool WasAskedAgain { get; set; }

    /// <summary>Whether it has waited because its sign came late. It does that once, too.</summary>
    internal bool WasGivenTime { get; set; }

    internal void Judge(Func<int, BlowAnswer?> answerOf, Func<int, BlowAnswer?> lackOf, int heroes)
    {
        if (_answers.Length != heroes) (_answers, _lacks) = (new BlowAnswer?[heroes], new BlowAnswer?[heroes]);
        for (int i = 0; i < heroes; i++) _answers[i] = answerOf(i);
        for (int i = 0; i < heroes; i++) _lacks[i] = IsAnswerable ? null : lackOf(i);
    }
}
