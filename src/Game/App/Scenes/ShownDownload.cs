using Engine.Loop;
using Talvik.Delivery;
using Talvik.Hints;
using Talvik.UI;

namespace Talvik.Scenes;

/// <summary>Fetches content while a screen shows how that goes.</summary>
/// <param name="hintDuration">Seconds for each hint.</param>
/// <param name="timeout">Seconds that a whole download may take.</param>
public sealed class ShownDownload(ContentCatalogue catalogue, HintService hintService, AbstractViewModel<AssetDownloadScreenModel> screen,
    float hintDuration, float timeout)
{
    private readonly List<HintModel> _hints =
        hintService.TakeSplashHints().ConvertAll(text => new HintModel { ShowIcon = true, HintText = text });

    public void ShowWaiting() => screen.Model = new AssetDownloadScreenModel { Hints = _hints, HintDuration = hintDuration };

    public void ShowRetry(string reason, Action retry) =>
        screen.Model = new AssetDownloadScreenModel { ShowRetry = true, RetryReason = reason, OnRetryClicked = retry };

    /// <param name="retry">What the player can do if it fails.</param>
    /// <returns>A name for what was done, for measurements; nothing if it has failed.</returns>
    public async Task<string?> Fetch(ContentReference assets, Action retry)
    {
        string phase = "assetCheck";
        double end = GameTime.RealSeconds + timeout;
        var download = catalogue.Download(assets);
        while (download.State == DownloadState.Running && GameTime.RealSeconds <= end)
        {
            if (download.TotalBytes > 0) phase = "assetDownload";
            screen.Model = new AssetDownloadScreenModel
            {
                Progress = download.Progress,
                DownloadedBytes = download.DownloadedBytes,
                TotalBytes = download.TotalBytes,
                Hints = _hints,
                HintDuration = hintDuration,
            };
            await Wait.NextFrame();
        }
        download.Release();
        if (download.State == DownloadState.Succeeded)
        {
            screen.Model = new AssetDownloadScreenModel { Progress = 1 };
            return $"{phase}: {assets.AssetID}";
        }
        ShowRetry(download.State == DownloadState.Failed ? "No network connection" : "Asset download timeout", retry);
        return null;
    }
}
