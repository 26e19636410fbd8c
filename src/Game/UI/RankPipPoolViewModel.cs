/*
 * Draws a list of RankPipModel through the inherited pool alone.
 */
namespace Talvik.UI;

public sealed class RankPipPoolViewModel : ViewModelPool<RankPipModel>;
