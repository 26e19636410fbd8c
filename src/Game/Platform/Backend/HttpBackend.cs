/*
 * Carries out backend calls over HTTP and returns failures as a BackendError. Post sends the
 * request and translates timeouts and connection failures, and Read unpacks the envelope around
 * each reply. Each call supplies a check that decides whether the data are complete enough to
 * count as a success.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text.Json;
using System.Text.Json.Serialization;
using Talvik.Files;

namespace Talvik.Backend;

/// <summary>Asks the service over the net: every call is a POST with JSON in both directions.</summary>
public sealed class HttpBackend : IBackend, IDisposable
{
    /// <summary>
    /// 8 MiB, or 8,388,608 bytes. A longer body makes SendAsync throw an HttpRequestException,
    /// which Post turns into an error.
    /// </summary>
    private const int LargestAnswer = 8 << 20;

    private readonly JSONService _json = new();
    private readonly HttpClient _http;

    /// <param name="patience">How long to wait for a whole answer.</param>
    public HttpBackend(Uri address, TimeSpan patience)
    {
        // A redirected call would take the player's ticket to whoever is named there.
        _http = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false })
        {
            // Exactly one slash must end the base address. Without it, a base path ending in "api"
            // would lose that segment when "Client/GetTitleData" is appended.
            BaseAddress = new Uri(address.AbsoluteUri.TrimEnd('/') + "/"),
            Timeout = patience,
            MaxResponseContentBufferSize = LargestAnswer,
        };
    }

    public Task<BackendAnswer<LoginResult>> Login(LoginRequest request) =>
        Post<LoginResult>("Client/LoginWithAndroidDeviceID", request, null, result => IsTicket(result.SessionTicket));

    public async Task<BackendAnswer<Dictionary<string, string>>> GetTitleData(string sessionTicket)
    {
        var answer = await Post<TitleData>("Client/GetTitleData", new object(), sessionTicket, data => data.Data != null)
            .ConfigureAwait(false);
        // The check above rules out null Data in a Result, and Post sets an Error whenever there
        // is no Result, so neither value is null here.
        return answer.Result is { } titleData ? titleData.Data! : answer.Error!;
    }

    public void Dispose() => _http.Dispose();

    /// <summary>The ticket is sent as an HTTP header later, so it must not hold control characters.</summary>
    private static bool IsTicket(string? text) => !string.IsNullOrEmpty(text) && !text.Any(char.IsControl);

    /// <summary>
    /// Without a ticket the authorization header is left out, as Login needs. The isComplete check
    /// runs only on data that came with status 200.
    /// </summary>
    private async Task<BackendAnswer<T>> Post<T>(string call, object request, string? sessionTicket, Func<T, bool> isComplete)
        where T : class
    {
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, call) { Content = new ByteArrayContent(_json.Serialise(request)) };
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            // Add throws a FormatException for a value with line breaks, and the catches below
            // don't cover it. That is why Login checks the ticket first.
            if (sessionTicket != null) message.Headers.Add("X-Authorization", sessionTicket);
            // By default SendAsync also reads the whole body, so the timeout and the size limit
            // cover the body too.
            using var response = await _http.SendAsync(message).ConfigureAwait(false);
            return Read(response.StatusCode, await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false), isComplete);
        }
        catch (OperationCanceledException)
        {
            // HttpClient reports its own timeout as a cancellation, not as an
            // HttpRequestException.
            return new BackendError(0, "", "Timeout", $"No answer within {_http.Timeout.TotalSeconds} seconds.");
        }
        catch (HttpRequestException exception)
        {
            // The error name comes from the enum, for example "NameResolutionError" when the host
            // can't be found.
            return new BackendError(0, "", exception.HttpRequestError.ToString(), exception.Message);
        }
    }

    private BackendAnswer<T> Read<T>(HttpStatusCode status, byte[] body, Func<T, bool> isComplete) where T : class
    {
        try
        {
            var reply = _json.Deserialise<Reply<T>>(body);
            if (status == HttpStatusCode.OK && reply?.Data is { } data && isComplete(data)) return data;
            // An error in the envelope brings its own code, which is preferred to the HTTP status.
            if (reply?.Error != null) return new BackendError(reply.Code, reply.Status ?? "", reply.Error, reply.ErrorMessage ?? "");
        }
        catch (Exception exception) when (exception is JsonException or ArgumentException) // no JSON, or no text at all
        {
        }
        // Reached when the body is no usable envelope or its data are incomplete. An HTML page
        // with status 502 gives code 502 and "BadGateway".
        return new BackendError((int)status, status.ToString(), "InvalidAnswer", "The service answered something else.");
    }

    private sealed class Reply<T>
    {
        public int Code;
        public string? Status;
        public T? Data;
        public string? Error;
        public string? ErrorMessage;
    }

    private sealed class TitleData
    {
        [JsonPropertyName("Data")] public Dictionary<string, string>? Data;
    }
}
