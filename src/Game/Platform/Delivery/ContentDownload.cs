namespace Talvik.Delivery;

/// <summary>A delivery under way. Whoever asked for it looks how it goes, and releases it in the end.</summary>
public sealed class ContentDownload(long totalBytes)
{
    public DownloadState State { get; internal set; } = DownloadState.Running;

    /// <summary>0 when nothing has to be fetched.</summary>
    public long TotalBytes => totalBytes;
    public long DownloadedBytes { get; internal set; }

    /// <summary>Progress of the download, from 0 to 1.</summary>
    public float Progress => totalBytes == 0 ? 0 : (float)((double)DownloadedBytes / totalBytes);

    internal bool IsReleased { get; private set; }

    /// <summary>Gives the download up; a running one is cancelled.</summary>
    public void Release() => IsReleased = true;
}

public enum DownloadState { Running, Succeeded, Failed }
