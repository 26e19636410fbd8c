using System.Collections.Concurrent;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>
/// All sounds of the game as clips. Each is rendered when it is first asked for, and kept on disk. Given to the loading of content
/// as a format, it lets content name them: "sounds/click", or "sounds/block/*" for all takes of a sound.
/// </summary>
public sealed class SoundLibrary : IContentFormat, IDisposable
{
    private const string Folder = "sounds/";

    /// <summary>
    /// Clips of this length, music and ambience, are loaded when their turn nears: all of them take hundreds of megabytes.
    /// </summary>
    private const float LongSeconds = 10;

    /// <summary>
    /// Of long clips in memory at most: a second takes 190 kB. Four can be in use at once, music that plays, fades out and follows, and
    /// an ambience; what is expected needs room beside them.
    /// </summary>
    private const float LongSecondsKept = 500;

    /// <summary>
    /// Clips of this length are rendered ahead only if a new player hears them early: each takes a worker seconds, and most are first
    /// heard hours later.
    /// </summary>
    private const float MusicSeconds = 40;

    /// <summary>Orders of work. Between the first two lie the places of the sounds that a new player hears early.</summary>
    private const int Needed = 0, Short = 100, Long = 101;

    private readonly Synthesiser _synthesiser;
    private readonly SoundCache? _cache;

    /// <summary>Music has a worker of its own: it takes longer and much memory, and what is short should not wait behind it.</summary>
    private readonly WorkQueue? _shortWork, _longWork;
    private readonly Dictionary<string, AudioClip> _clips = [];
    private readonly Dictionary<AudioClip, Take> _takes = [];
    private readonly HashSet<AudioClip> _asked = [], _begun = [];

    /// <summary>Those that are in memory. Guarded by the lock of the clips begun.</summary>
    private readonly List<AudioClip> _longClips = [];

    /// <param name="cacheFolder">
    /// Where rendered sounds are kept. Without one nothing is rendered, and clips are silent for as long as they would last.
    /// </param>
    public SoundLibrary(SoundBook recipes, string? cacheFolder)
    {
        Recipes = recipes;
        _synthesiser = new Synthesiser(recipes);
        foreach (var take in _synthesiser.Takes)
            _takes[_clips[take.Name] = new AudioClip(take.Name, take.Sound, take.Longest) { Ducks = take.Ducks }] = take;
        if (cacheFolder == null)
        {
            foreach (var clip in _clips.Values) clip.CompleteInSilence();
            return;
        }
        _cache = new SoundCache(cacheFolder);
        _shortWork = new WorkQueue(Math.Clamp(Environment.ProcessorCount / 4, 1, 4), "Sounds");
        _longWork = new WorkQueue(1, "Music");

        // All at once and before any content is read: the worker would begin with whatever comes first, which takes it seconds.
        foreach (var take in _synthesiser.Takes.Where(static take => IsMusic(take) && take.Early != null).OrderBy(static take => take.Early))
            _longWork.Add(() => RenderAhead(take), take.Early!.Value);
    }

    public SoundBook Recipes { get; }

    /// <summary>The clip of this name; "block/2" is the second take of "block".</summary>
    public AudioClip Get(string name)
    {
        if (!_clips.TryGetValue(name, out var clip)) throw new KeyNotFoundException($"There is no sound '{name}'.");
        lock (_asked)
        {
            if (!_asked.Add(clip)) return clip;
        }
        if (_cache == null) return clip;
        var take = _takes[clip];
        clip.Fetch = soon => Ask(clip, soon ? Needed : take.Early ?? Long);
        if (!IsLong(take)) Ask(clip, take.Early ?? Short);
        else if (!IsMusic(take)) _shortWork!.Add(() => RenderAhead(take), take.Early ?? Long);
        return clip;
    }

    /// <summary>All takes of a sound, alike enough to take turns.</summary>
    public IReadOnlyList<AudioClip> GetTakes(string sound)
    {
        AudioClip[] clips = [.. _synthesiser.Takes.Where(take => take.Sound == sound).Select(take => Get(take.Name))];
        return clips.Length > 0 ? clips : throw new KeyNotFoundException($"There is no sound '{sound}'.");
    }

    /// <summary>
    /// Puts every sound that the disk lacks there, and returns when that is done. Music spreads over several processors by itself, and
    /// each piece takes much memory, so half of the processors begin one.
    /// </summary>
    public void RenderAll() =>
        Parallel.ForEach(
            Partitioner.Create(_takes.Values.OrderByDescending(static take => take.Longest), EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) },
            RenderAhead);

    void IContentFormat.Read(ContentFile file)
    {
        string name = file.Path[Folder.Length..];
        foreach (var take in _synthesiser.Takes)
            if (take.File == name) file.Add(Folder + take.Name, Get(take.Name));
    }

    bool IContentFormat.Reads(string path) => path.StartsWith(Folder, StringComparison.Ordinal);

    public void Dispose()
    {
        _shortWork?.Dispose();
        _longWork?.Dispose();
    }

    private static bool IsLong(Take take) => take.Longest >= LongSeconds;

    private static bool IsMusic(Take take) => take.Longest > MusicSeconds;

    /// <summary>
    /// A clip may wait in a queue more than once; it is made when its first turn comes. Music that lies on the disk does not wait
    /// behind music that has to be rendered.
    /// </summary>
    private void Ask(AudioClip clip, int order) => _shortWork!.Add(() =>
    {
        var take = _takes[clip];
        if (!IsMusic(take) || _cache!.Has(take.Name, _synthesiser.Source(take))) Make(clip, take);
        else _longWork!.Add(() => Make(clip, take), order);
    }, order);

    private void Make(AudioClip clip, Take take)
    {
        lock (_begun)
            if (!_begun.Add(clip)) return;
        try
        {
            var samples = new Samples(Load(take), take.Channels);
            lock (_begun)
            {
                if (IsLong(take)) MakeRoomFor(clip);
                clip.Complete(samples);
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, clip);
            clip.CompleteInSilence();
        }
    }

    private void MakeRoomFor(AudioClip clip)
    {
        while (_longClips.Count > 0 && _longClips.Sum(static kept => kept.Seconds) + clip.Seconds > LongSecondsKept)
        {
            var oldest = _longClips.MinBy(static kept => (kept.Players > 0, kept.LastUse))!;
            _longClips.Remove(oldest);
            _begun.Remove(oldest);
            oldest.Release();
        }
        _longClips.Add(clip);
    }

    /// <summary>Puts a clip on the disk, from where it is loaded in a moment when its turn comes.</summary>
    private void RenderAhead(Take take)
    {
        try
        {
            lock (take)
                if (!_cache!.Has(take.Name, _synthesiser.Source(take))) Render(take);
        }
        catch (Exception error)
        {
            Log.Exception(error, take.Name);
        }
    }

    /// <summary>A clip that another worker is just rendering ahead is waited for.</summary>
    private short[] Load(Take take)
    {
        lock (take) return _cache!.Read(take.Name, _synthesiser.Source(take)) ?? Render(take);
    }

    private short[] Render(Take take)
    {
        short[] values = Samples.Of(_synthesiser.Render(take), take.Channels).Values;
        _cache!.Write(take.Name, _synthesiser.Source(take), values);
        return values;
    }
}
