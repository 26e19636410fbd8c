/*
 * Marks at most 32 of the playing sources as heard, by sorting one number per audible source and
 * walking up from the smallest while groups have room.
 */
namespace Engine.Sound.Mixing;

/// <summary>Decides who is heard when too many sources play: the most important ones, and among equals the newest.</summary>
internal sealed class Ranking
{
    private const int MostHeard = 32;

    private long[] _ranks = new long[64];
    private MixerSource[] _sources = new MixerSource[64];

    /// <summary>
    /// Each group's Heard has to be 0 beforehand, as MixerGroup.Advance leaves it.
    /// </summary>
    public void Choose(List<MixerSource> playing)
    {
        if (_sources.Length < playing.Count)
        {
            Array.Resize(ref _ranks, playing.Count * 2);
            Array.Resize(ref _sources, playing.Count * 2);
        }
        int count = 0;
        foreach (var source in playing)
        {
            source.IsHeard = false;
            if (!source.IsAudible) continue;
            // The shift lets the rank outweigh the start: rank 0 from chunk 5 gives -5 and
            // precedes rank 1 from chunk 100, 2^40 - 100.
            _ranks[count] = ((long)source.Rank << 40) - source.Started;
            _sources[count++] = source;
        }
        Array.Sort(_ranks, _sources, 0, count);

        int heard = 0;
        for (int i = 0; i < count && heard < MostHeard; i++)
        {
            var group = _sources[i].Group;
            if (group.Heard >= group.Settings.AtOnce) continue;
            _sources[i].IsHeard = true;
            group.Heard++;
            heard++;
        }
        // Drops the references, so that finished sources aren't kept alive from here.
        Array.Clear(_sources, 0, count);
    }
}
