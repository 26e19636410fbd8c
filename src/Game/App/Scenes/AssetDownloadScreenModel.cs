using Talvik.Hints;

namespace Talvik.Scenes;

/// <summary>How far a download is, or why it has stopped.</summary>
public sealed class AssetDownloadScreenModel
{
    /// <summary>Progress of the download, from 0 to 1.</summary>
    public float Progress;
    public long DownloadedBytes;

    /// <summary>Size of the download; 0 while nothing has to be fetched.</summary>
    public long TotalBytes;
    public List<HintModel>? Hints;

    /// <summary>Seconds that each hint is shown.</summary>
    public float HintDuration;
    public bool ShowRetry;
    public string RetryReason = "";
    public Action? OnRetryClicked;
}
