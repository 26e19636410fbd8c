/*
 * Sends the web request helper's calls over a real connection to a small local server, whose
 * callback gets the request as text and returns the raw reply. The alias fixes the body and answer
 * types, so answers are read as int arrays. Each test starts its own server.
 */
using Web = Talvik.DebugTools.Errors.WebRequestHelper<Talvik.DebugTools.Errors.ErrorService.TicketRequestBody, int[]>;

namespace Game.Tests.DebugTools;

public class WebRequestTests
{
    [Fact]
    public async Task A_slow_server_gets_body_and_credential_and_its_answer_is_read()
    {
        string heard = "";
        using var server = new TestServer(request =>
        {
            heard = request;
            // Holds the reply back so that the call is still pending when the test checks it right
            // after Post returns.
            Thread.Sleep(200);
            return TestServer.Reply("[1, 2]");
        });
        var call = Web.Post(server.Address.ToString(), new() { Description = "Oh" }, "c2VjcmV0");
        Assert.False(call.IsCompleted);
        int[] answer = (await call)!;
        Assert.Equal([1, 2], answer);
        Assert.Contains("Authorization: Basic c2VjcmV0", heard);
        Assert.Matches("\"detailedDescription\": ?\"Oh\"", heard);
    }

    [Theory]
    [InlineData("[1]", "403 Forbidden")]
    [InlineData("<html>", "200 OK")]
    [InlineData(null, "")]
    public async Task A_refusal_garbage_or_a_hang_up_fails_the_call(string? body, string status)
    {
        // A null body sends no reply at all, not even a status line, while the other rows send a
        // complete one.
        using var server = new TestServer(_ => body == null ? "" : TestServer.Reply(body, status));
        await Assert.ThrowsAnyAsync<Exception>(() => Web.Put(server.Address.ToString(), new()));
    }

    [Fact]
    public async Task An_empty_answer_is_none_and_no_credential_travels_in_the_clear()
    {
        using var server = new TestServer(_ => TestServer.Reply(""));
        Assert.Null(await Web.Put(server.Address.ToString(), "image/png", [1]));
        // A failed lookup of this host would raise another exception type, so only a refusal by
        // the helper itself passes.
        await Assert.ThrowsAsync<InvalidOperationException>(() => Web.Get("http://example.invalid", "c2VjcmV0"));
    }
}
