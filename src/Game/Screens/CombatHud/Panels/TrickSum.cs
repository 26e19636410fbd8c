using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a great trick takes, as one number beside the foe who loses most by it: over one who was nearly beaten players take it for wasted. It was
/// saved for a whole fight, and is the largest number of it.
/// </summary>
public sealed class TrickSum : FoeWordBanner
{
    private float _most;

    /// <param name="isFirst">It has struck nobody before.</param>
    public void Tell(HealthChangedEvent hit, string sum, bool isFirst)
    {
        BaseStats? hardest = isFirst || hit.Lost > _most ? hit.Target : null;
        if (hardest != null) _most = hit.Lost;
        if (isFirst) Show(hardest, sum);
        else Rewrite(sum, hardest);
    }
}
