using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a great trick takes, as one number beside the first foe whom it strikes. It was saved for a whole fight, and is the largest number of it.
/// </summary>
public sealed class TrickSum : FoeWordBanner
{
    /// <param name="isFirst">It has struck nobody before.</param>
    public void Tell(BaseStats foe, string sum, bool isFirst)
    {
        if (isFirst) Show(foe, sum);
        else Rewrite(sum);
    }
}
