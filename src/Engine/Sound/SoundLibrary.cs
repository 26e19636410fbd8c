using Engine.Diagnostics;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>All sounds of the game as clips. Each is rendered when it is first asked for, and kept on disk.</summary>
public sealed class SoundLibrary : IDisposable
{
    private const float LongSeconds = 10;

    private enum Order { Needed, Early, Rest }

    private readonly Synthesiser _synthesiser;
    private readonly SoundCache? _cache;

    /// <summary>Music has a worker of its own: it takes longer and much memory, and what is short should not wait behind it.</summary>
    private readonly WorkQueue? _shortWork, _longWork;
    private readonly Dictionary<string, (AudioClip Clip, Take Take)> _clips = [];
    private readonly ILookup<string, AudioClip> _sounds;
    private readonly HashSet<AudioClip> _asked = [], _begun = [];

    /// <param name="cacheFolder">Where rendered sounds are kept. Without one nothing is rendered, and clips are silent for as long as they would last.</param>
    public SoundLibrary(RecipeBook recipes, string? cacheFolder)
    {
        _synthesiser = new Synthesiser(recipes);
        foreach (Take take in _synthesiser.Takes)
            _clips[take.Name] = (new AudioClip(take.Name, take.Sound, take.Longest) { Ducks = take.Ducks }, take);
        _sounds = _clips.Values.ToLookup(entry => entry.Clip.Sound, entry => entry.Clip);
        if (cacheFolder == null)
        {
            foreach (var (clip, _) in _clips.Values) clip.CompleteInSilence();
            return;
        }
        _cache = new SoundCache(cacheFolder);
        _shortWork = new WorkQueue(Math.Clamp(Environment.ProcessorCount / 4, 1, 4), "Sounds");
        _longWork = new WorkQueue(1, "Music");
    }

    /// <summary>The clip of this name; "block-2" is the second take of "block".</summary>
    public AudioClip Get(string name)
    {
        if (!_clips.TryGetValue(name, out var found)) throw new KeyNotFoundException($"There is no sound '{name}'.");
        lock (_asked)
            if (_asked.Add(found.Clip)) Ask(found.Clip, found.Take, found.Take.Early ? Order.Early : Order.Rest);
        return found.Clip;
    }

    /// <summary>All takes of a sound, alike enough to take turns.</summary>
    public IReadOnlyList<AudioClip> GetTakes(string sound) => _sounds.Contains(sound)
        ? [.. _sounds[sound].Select(clip => Get(clip.Name))]
        : throw new KeyNotFoundException($"There is no sound '{sound}'.");

    /// <summary>Puts clips before all others, and returns when they are ready: for loading screens.</summary>
    public Task Prepare(IEnumerable<AudioClip> clips)
    {
        var waiting = clips.Where(clip => !clip.IsReady).ToArray();
        foreach (AudioClip clip in waiting) Ask(clip, _clips[clip.Name].Take, Order.Needed);
        return Task.WhenAll(waiting.Select(clip => clip.Ready));
    }

    public void Dispose()
    {
        _shortWork?.Dispose();
        _longWork?.Dispose();
    }

    /// <summary>A clip may wait in the queue more than once; it is made when its first turn comes.</summary>
    private void Ask(AudioClip clip, Take take, Order order) =>
        (take.Longest < LongSeconds ? _shortWork : _longWork)?.Add(() => Make(clip, take), (int)order);

    private void Make(AudioClip clip, Take take)
    {
        lock (_begun)
            if (!_begun.Add(clip)) return;
        try
        {
            string source = _synthesiser.Source(take);
            short[]? values = _cache!.Read(take.Name, source);
            if (values == null)
            {
                values = Samples.Of(_synthesiser.Render(take), take.Channels).Values;
                _cache.Write(take.Name, source, values);
            }
            clip.Complete(new Samples(values, take.Channels));
        }
        catch (Exception error)
        {
            Log.Exception(error, clip);
            clip.CompleteInSilence();
        }
    }
}
