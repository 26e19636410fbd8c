/*
 * Listens on the loopback address and gives each caller one answer before closing the connection.
 * Serve accepts callers until Dispose closes the listener; Answer reads a request, passes it to
 * the test's function and sends back what that returns.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Game.Tests;

/// <summary>A backend on this machine that answers as the test likes: with a whole reply, with a part of it, or not at all.</summary>
internal sealed class TestServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free one, so servers of several tests do not collide. Address
    /// reads the chosen port, which is known once the listener has started.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Func<string, string?> _answer;

    /// <param name="answer">Gets the request as it came over the net. Nothing means silence until the caller gives up; "" hangs up.</param>
    public TestServer(Func<string, string?> answer)
    {
        _answer = answer;
        _listener.Start();
        _ = Serve();
    }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}");

    /// <summary>
    /// The length is counted in bytes, not characters: "é" is one character but two bytes. A larger
    /// status or a cut reply can be made from this text by the test.
    /// </summary>
    public static string Reply(string body, string status = "200 OK") =>
        $"HTTP/1.1 {status}\r\nContent-Type: application/json\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public void Dispose() => _listener.Dispose();

    private async Task Serve()
    {
        // Answer is not awaited, so a caller left in silence does not hold up the next one.
        // Closing the listener makes the pending accept throw, which is the normal end of this
        // loop.
        try
        {
            while (true) _ = Answer(await _listener.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or InvalidOperationException)
        {
        }
    }

    private async Task Answer(TcpClient caller)
    {
        using (caller)
        {
            var stream = caller.GetStream();
            string? answer = _answer(await ReadRequest(stream).ConfigureAwait(false));
            // With no answer, this waits until the caller sends another byte or closes. An empty
            // answer writes nothing, and leaving the using block hangs up.
            if (answer == null) await stream.ReadAtLeastAsync(new byte[1], 1, throwOnEndOfStream: false).ConfigureAwait(false);
            else await stream.WriteAsync(Encoding.UTF8.GetBytes(answer)).ConfigureAwait(false);
        }
    }

    private static async Task<string> ReadRequest(NetworkStream stream)
    {
        var request = new StringBuilder();
        byte[] buffer = new byte[4096];
        while (!IsWhole(request.ToString()))
        {
            int count = await stream.ReadAsync(buffer).ConfigureAwait(false);
            // Zero bytes mean that the caller has finished sending, so what has come so far is
            // returned.
            if (count == 0) break;
            request.Append(Encoding.UTF8.GetString(buffer, 0, count));
        }
        return request.ToString();
    }

    private static bool IsWhole(string request)
    {
        // A blank line ends the headers. The limit of 2 keeps later blank lines inside the body.
        // With "Content-Length: 5", the request is whole once 5 characters follow.
        string[] parts = request.Split("\r\n\r\n", 2);
        if (parts.Length < 2) return false;
        string length = parts[0].Split("\r\n").First(line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase));
        return parts[1].Length >= int.Parse(length.Split(':')[1]);
    }
}
