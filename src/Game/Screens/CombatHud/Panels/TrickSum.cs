using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a great trick takes, beside the foe who loses most by it: over one who was nearly beaten players take it for wasted. It was saved for a
/// whole fight, and is the largest number of it: it grows with each foe that is struck. Where somebody leads them it tells only what that one has
/// lost, as large as that is on its bar: some tricks are meant for friends, and hardly scratch a boss.
/// </summary>
public sealed class TrickSum : FoeWordBanner
{
    private float _most, _ofLeader, _leaderLost;
    private bool _isTold;

    /// <summary>Another card has something to tell, and two sums at once would seem to be about the same blow.</summary>
    public void Leave() => Hide();

    /// <param name="taken">From all foes together.</param>
    /// <param name="isFirst">It has struck nobody before.</param>
    public void Tell(HealthChangedEvent hit, float taken, bool isFirst)
    {
        if (isFirst)
        {
            (_most, _ofLeader, _leaderLost, _isTold) = (0, 0, 0, false);
            Hide();
        }
        _ofLeader += ShareOfBar.LostBy(hit);
        if (ShareOfBar.IsLeader(hit)) _leaderLost += hit.ToldLoss;
        string word = NumberTexts.Up(_ofLeader > 0 ? _leaderLost : taken);
        var voice = _ofLeader is > 0 and < ShareOfBar.Much ? Voice.Quiet : Voice.Usual;
        BaseStats? hardest = !_isTold || hit.Lost > _most || voice != Speaks ? hit.Target : null;
        if (hardest != null) _most = hit.Lost;
        Speaks = voice;
        if (_isTold) Rewrite(word, hardest);
        else Show(hardest, word);
        _isTold = true;
    }
}
