/*
 * Does two separate jobs. For AssetDeliveryService it counts holds per key and shares one load
 * task among all who ask; Hold has to come before Load, and the last LetGo forgets the task. For
 * downloads it picks the packs that are not yet delivered and lets Deliver move a ContentDownload
 * forward frame by frame until it succeeds, fails or is released.
 */
using Engine.Content;
using Engine.Loop;
using Talvik.Files;

namespace Talvik.Delivery;

/// <summary>
/// Knows what is delivered apart from the program, and brings it. On a desktop the packs are folders that come with the game;
/// the setting "Talvik.Delivery" has them arrive slowly or with trouble.
/// </summary>
public sealed class ContentCatalogue(ContentLibrary library, PlayerSettings playerSettings, GameFolders folders)
{
    /// <summary>Holds one of <see cref="DeliveryTrouble"/>.</summary>
    public const string TroubleKey = "Talvik.Delivery";

    /// <summary>
    /// A slow download takes 6 seconds; trouble strikes at 0.4 of that, after 2.4 seconds.
    /// </summary>
    private const float SlowSeconds = 6, TroublePoint = 0.4f;

    private readonly Dictionary<string, LoadedAsset> _loaded = [];
    private readonly HashSet<ContentPack> _delivered = [];
    private bool _hadTrouble;

    /// <summary>Where deliveries come from.</summary>
    public ContentSource? Source { get; set; }

    public bool Has(ContentReference reference) => library.TryGet<Asset>(reference.Key, out _);

    /// <summary>Begins to fetch all packs that the item needs.</summary>
    public ContentDownload Download(ContentReference reference)
    {
        var packs = library.All<ContentPack>()
            .Where(pack => (pack.AssetName == reference.AssetID || pack.Holds(reference.AssetID)) && !_delivered.Contains(pack)).ToArray();
        // An empty or unknown word leaves the default, None.
        Enum.TryParse(playerSettings.GetString(TroubleKey), ignoreCase: true, out DeliveryTrouble trouble);
        var download = new ContentDownload(trouble == DeliveryTrouble.None ? 0 : packs.Sum(SizeOf));
        Deliver(download, packs, _hadTrouble && trouble != DeliveryTrouble.Slow ? DeliveryTrouble.None : trouble).Detach();
        return download;
    }

    /// <summary>Everybody who asks for one item is served by one load.</summary>
    internal Task<Asset> Load(ContentReference reference) => _loaded[reference.Key].Load ??= LoadNextFrame(reference);

    /// <summary>
    /// Returns the count with this hold included. Load throws for a key that was never held.
    /// </summary>
    internal int Hold(ContentReference reference)
    {
        if (!_loaded.TryGetValue(reference.Key, out var entry)) _loaded.Add(reference.Key, entry = new LoadedAsset());
        return ++entry.Count;
    }

    /// <summary>
    /// At zero the entry goes together with its task, even a failed one, so the next Hold starts a
    /// fresh load.
    /// </summary>
    internal int LetGo(ContentReference reference)
    {
        int left = --_loaded[reference.Key].Count;
        if (left == 0) _loaded.Remove(reference.Key);
        return left;
    }

    private async Task<Asset> LoadNextFrame(ContentReference reference)
    {
        await Wait.NextFrame();
        return library.Get<Asset>(reference.Key);
    }

    /// <summary>
    /// Without trouble everything arrives after one frame. Of 1000 bytes, Slow shows 500 after 3
    /// seconds; Broken fails at 400, while Stuck stays there, still running, until it is released.
    /// </summary>
    private async Task Deliver(ContentDownload download, ContentPack[] packs, DeliveryTrouble trouble)
    {
        double started = GameTime.RealSeconds;
        await Wait.NextFrame();
        while (!download.IsReleased)
        {
            double arrived = trouble == DeliveryTrouble.None ? 1 : Math.Min(1, (GameTime.RealSeconds - started) / SlowSeconds);
            if (trouble is DeliveryTrouble.Broken or DeliveryTrouble.Stuck && arrived >= TroublePoint)
            {
                // Set only here, so an attempt released before this point does not use up the
                // trouble.
                _hadTrouble = true;
                arrived = TroublePoint;
                if (trouble == DeliveryTrouble.Broken) download.State = DownloadState.Failed;
            }
            download.DownloadedBytes = (long)(download.TotalBytes * arrived);
            if (arrived == 1) download.State = DownloadState.Succeeded;
            if (download.State != DownloadState.Running) break;
            await Wait.NextFrame();
        }
        if (download.State == DownloadState.Succeeded) _delivered.UnionWith(packs);
    }

    /// <summary>
    /// Missing folders count as nothing, since listing their files would throw.
    /// </summary>
    private long SizeOf(ContentPack pack) =>
        pack.Folders.Select(name => new DirectoryInfo(Path.Combine(folders.Content, name))).Where(found => found.Exists)
            .Sum(found => found.EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length));

    private sealed class LoadedAsset
    {
        public Task<Asset>? Load;

        /// <summary>How many services hold the pack.</summary>
        public int Count;
    }
}
