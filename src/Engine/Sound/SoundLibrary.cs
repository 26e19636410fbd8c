using System.Collections.Concurrent;
using Engine.Content;
using Engine.Diagnostics;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>
/// All sounds of the game as clips. Each is rendered when it is first asked for, and played from the disk. Given to the loading of content
/// as a format, it lets content name them: "sounds/click", or "sounds/block/*" for all takes of a sound.
/// </summary>
public sealed class SoundLibrary : IContentFormat, IDisposable
{
    private const string Folder = "sounds/";

    /// <summary>
    /// Clips of this length, music and ambience, are made ready when their turn nears: to check all their files would take a second.
    /// </summary>
    private const float LongSeconds = 10;

    /// <summary>
    /// Clips of this length are rendered ahead only if a new player hears them early: each takes a worker seconds, and most are first
    /// heard hours later.
    /// </summary>
    private const float MusicSeconds = 40;

    /// <summary>Orders of work. Between the first two lie the places of the sounds that a new player hears early.</summary>
    private const int Needed = 0, Short = 100, Long = 101;

    private readonly Synthesiser _synthesiser;
    private readonly SoundCache? _cache;

    /// <summary>Finds clips on the disk. That takes moments, which no clip should wait for behind one that has to be rendered.</summary>
    private readonly WorkQueue? _finding;

    /// <summary>
    /// Music has a worker of its own: it takes longer and much memory, and what is short should not wait behind it. Ambience that nobody
    /// hears early waits there too, since both at once would take half as much again.
    /// </summary>
    private readonly WorkQueue? _rendering, _composing;
    private readonly Dictionary<string, AudioClip> _clips = [];
    private readonly Dictionary<AudioClip, Take> _takes = [];
    private readonly HashSet<AudioClip> _asked = [];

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
        _finding = new WorkQueue(1, "Kept sounds");
        _rendering = new WorkQueue(Math.Clamp(Environment.ProcessorCount / 4, 1, 4), "Sounds", limit: Short - 1);
        _composing = new WorkQueue(1, "Music", limit: Needed);

        // Here, since content that names them may be read later.
        foreach (var take in _synthesiser.Takes.Where(static take => IsMusic(take) && take.Early != null))
            _composing.Add(() => RenderAhead(take), take.Early!.Value);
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
        else if (!IsMusic(take)) (take.Early == null ? _composing! : _rendering!).Add(() => RenderAhead(take), take.Early ?? Long);
        return clip;
    }

    /// <summary>All takes of a sound, alike enough to take turns.</summary>
    public IReadOnlyList<AudioClip> GetTakes(string sound)
    {
        AudioClip[] clips = [.. _synthesiser.Takes.Where(take => take.Sound == sound).Select(take => Get(take.Name))];
        return clips.Length > 0 ? clips : throw new KeyNotFoundException($"There is no sound '{sound}'.");
    }

    /// <summary>
    /// Begins with music, and with sounds that no new player hears early. Until then the start of the game has most of the processors to
    /// itself.
    /// </summary>
    public void RenderAhead()
    {
        if (_cache != null) _rendering!.Limit = _composing!.Limit = int.MaxValue;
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
        _finding?.Dispose();
        _rendering?.Dispose();
        _composing?.Dispose();
    }

    private static bool IsLong(Take take) => take.Longest >= LongSeconds;

    private static bool IsMusic(Take take) => take.Longest > MusicSeconds;

    private void Ask(AudioClip clip, int order) => _finding!.Add(() =>
    {
        if (!TryFind(clip)) (IsMusic(_takes[clip]) ? _composing! : _rendering!).Add(() => Make(clip), order);
    }, order);

    private bool TryFind(AudioClip clip)
    {
        if (clip.IsReady) return true;
        var take = _takes[clip];
        if (_cache!.Find(take.Name, _synthesiser.Source(take)) is { } kept) clip.Complete(new Samples(kept, take.Channels));
        return clip.IsReady;
    }

    /// <summary>A clip may wait in a queue more than once; it is made when its first turn comes.</summary>
    private void Make(AudioClip clip)
    {
        var take = _takes[clip];
        try
        {
            lock (take)
            {
                if (TryFind(clip)) return;
                var rendered = Render(take);
                if (!TryFind(clip)) clip.Complete(rendered); // a disk that does not serve leaves it in memory
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, clip);
            clip.CompleteInSilence();
        }
    }

    /// <summary>Puts a clip on the disk, where it is found in a moment when its turn comes.</summary>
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

    private Samples Render(Take take)
    {
        using var sound = _synthesiser.Render(take);
        var samples = Samples.Of(sound, take.Channels);
        _cache!.Write(take.Name, _synthesiser.Source(take), samples.Values.Span);
        return samples;
    }
}
