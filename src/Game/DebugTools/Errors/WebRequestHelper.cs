/*
 * Sends one request and reads one JSON answer. The public methods only choose the verb, the body
 * and its content type; Send adds the credential, checks the status and deserialises the text. The
 * HttpClient is the only state kept between calls.
 */
using System.Net.Http.Headers;
using Talvik.Files;

namespace Talvik.DebugTools.Errors;

/// <summary>
/// Web calls that send a <typeparamref name="B"/> and get an <typeparamref name="R"/>, both as JSON. An error status fails the call.
/// `apiKey` is an encoded Basic credential; it leaves this machine only over https.
/// </summary>
public static class WebRequestHelper<B, R> where B : notnull
{
    /// <summary>
    /// A static field of a generic class exists once for each pair of B and R, so each pair has its
    /// own client and connections.
    /// </summary>
    private static readonly HttpClient Client = new() { Timeout = TimeSpan.FromSeconds(30) };

    public static Task<R?> Get(string url, string? apiKey = null) => Send(HttpMethod.Get, url, null, apiKey);

    public static Task<R?> Post(string url, B body, string? apiKey = null) =>
        Send(HttpMethod.Post, url, Content(new JSONService().Serialise(body), "application/json; charset=UTF-8"), apiKey);

    public static Task<R?> Put(string url, B body, string? apiKey = null, string contentType = "application/json") =>
        Put(url, contentType, new JSONService().Serialise(body), apiKey);

    public static Task<R?> Put(string url, string contentType, byte[] bodyData, string? apiKey = null) =>
        Send(HttpMethod.Put, url, Content(bodyData, contentType), apiKey);

    /// <summary>
    /// Parse accepts parameters such as "; charset=UTF-8", which the constructor of
    /// MediaTypeHeaderValue that takes only a media type would refuse.
    /// </summary>
    private static ByteArrayContent Content(byte[] data, string type) =>
        new(data) { Headers = { ContentType = MediaTypeHeaderValue.Parse(type) } };

    private static async Task<R?> Send(HttpMethod method, string url, HttpContent? content, string? apiKey)
    {
        using var request = new HttpRequestMessage(method, new Uri(url)) { Content = content };
        if (!string.IsNullOrEmpty(apiKey))
        {
            // Runs before anything is sent. Loopback passes too, so a plain http server on this
            // machine can be used with a credential.
            if (request.RequestUri is not ({ Scheme: "https" } or { IsLoopback: true }))
                throw new InvalidOperationException("A credential is only sent over https.");
            // The scheme is added here, so apiKey is the encoded part alone.
            request.Headers.Authorization = new AuthenticationHeaderValue("Basic", apiKey);
        }
        using var response = await Client.SendAsync(request);
        string text = await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
        // An empty answer, as with status 204, is not valid JSON, so it gives default: null for a
        // class, 0 for an int.
        return text.Length == 0 ? default : new JSONService().Deserialise<R>(text);
    }
}
