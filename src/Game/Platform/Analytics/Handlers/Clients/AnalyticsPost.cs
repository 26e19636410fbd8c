using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using System.Threading.Channels;
using Engine.Diagnostics;

namespace Talvik.Analytics;

/// <summary>
/// Sends JSON to an address, one after another and never in the game's way. What nobody takes is lost, and the log says so.
/// </summary>
internal sealed class AnalyticsPost
{
    private const int MostWaiting = 200;

    private readonly Channel<string> _waiting = Channel.CreateBounded<string>(new BoundedChannelOptions(MostWaiting)
    {
        FullMode = BoundedChannelFullMode.DropOldest,
    });
    private readonly HttpClient _http = new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false })
    {
        Timeout = TimeSpan.FromSeconds(20),
    };
    private readonly Uri _address;

    public AnalyticsPost(Uri address)
    {
        _address = address;
        Task.Run(SendAll);
    }

    /// <summary>Sent along with everything.</summary>
    public HttpRequestHeaders Headers => _http.DefaultRequestHeaders;

    /// <summary>Told on a worker which status code came back.</summary>
    public event Action<int>? Answered;

    public void Send(JsonObject body) => _waiting.Writer.TryWrite(body.ToJsonString());

    private async Task SendAll()
    {
        await foreach (string body in _waiting.Reader.ReadAllAsync())
        {
            try
            {
                using var answer = await _http.PostAsync(_address, new StringContent(body, Encoding.UTF8, "application/json"));
                Answered?.Invoke((int)answer.StatusCode);
                if (!answer.IsSuccessStatusCode) Log.Warning($"{_address.Host} refused an event: {(int)answer.StatusCode}");
            }
            catch (Exception exception)
            {
                Log.Warning($"{_address.Host} could not be told of an event: {exception.Message}");
            }
        }
    }
}
