using Talvik.Common.Text;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a great trick takes, beside the foe who loses most by it: over one who was nearly beaten players take it for wasted. It was saved for a
/// whole fight, and is the largest number of it. Of several foes it tells how many there are, and what each has lost on average: one sum would look
/// like a single hit, and their bars would belie it. Of whoever leads them it tells the share of the bar: a great boss has hundreds of thousands of
/// health points, and beside all other numbers of the fight that one would look like a fault.
/// </summary>
public sealed class TrickSum : FoeWordBanner
{
    private readonly HashSet<BaseStats> _struck = [];
    private float _most, _ofLeader;

    /// <summary>Another card has something to tell, and two sums at once would seem to be about the same blow.</summary>
    public void Leave() => Hide();

    /// <param name="taken">From all foes together.</param>
    /// <param name="isFirst">It has struck nobody before.</param>
    public void Tell(HealthChangedEvent hit, float taken, bool isFirst)
    {
        if (isFirst)
        {
            _struck.Clear();
            _ofLeader = 0;
        }
        _struck.Add(hit.Target);
        if (EnemyConfig.Of(hit.Target) is { LeadsFight: true }) _ofLeader += hit.Lost / hit.Target.GetMaxHealth();
        string each = NumberTexts.Up(taken / _struck.Count);
        string word = _ofLeader > 0 ? $"{NumberTexts.Up(100 * _ofLeader)} %" : _struck.Count > 1 ? $"{_struck.Count} x {each}" : each;
        BaseStats? hardest = isFirst || hit.Lost > _most ? hit.Target : null;
        if (hardest != null) _most = hit.Lost;
        if (isFirst) Show(hardest, word);
        else Rewrite(word, hardest);
    }
}
