/*
 * Posts error reports through ChatBot to a small web server on the same machine and checks what
 * arrives. The server queues the JSON body of each request, and the test compares the queue with
 * the five reports it sent.
 */
namespace Client.Tests.Debug;

using System.Collections.Concurrent;
using System.Text.Json;
using Engine;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Varnel.Ostrel.Develop;

public sealed class ChatBotTests
{
    [Fact]
    public async Task Reports_arrive_whole_but_not_the_same_twice_in_a_row()
    {
        // Requests are handled on other threads than the test's, hence a concurrent queue.
        ConcurrentQueue<JsonElement> posts = [];
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system pick a free one, so the address can be read from Urls only after
        // StartAsync.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        await using var chat = builder.Build();
        chat.MapPost("/hook", async context => posts.Enqueue(await context.Request.ReadFromJsonAsync<JsonElement>()));
        await chat.StartAsync();

        var trace = new string('x', 600);
        using (var phone = Headless.Start())
        {
            var bot = new ChatBot($"{chat.Urls.Single()}/hook", buildNo: "7", username: null, icon: ":seedling:", branch: "main");
            // The second report differs from the first only after 600 characters and counts as a
            // repeat. The third A follows B and the last has another stack, so both are sent:
            // ABAA.
            foreach (var (error, stack) in new[] { ("A", trace), ("A", trace + "late difference"), ("B", trace), ("A", trace), ("A", "y") })
            {
                bot.Post(error, stack, "room");
                phone.Run(0.1);
            }
        }

        Assert.Equal("ABAA", string.Concat(posts.Select(post => post.GetProperty("text").GetString()![^1])));
        Assert.StartsWith("build no: 7 / branch: main / room\nos: ", posts.First().GetProperty("text").GetString());
        Assert.Equal("", posts.First().GetProperty("username").GetString());
        Assert.Equal(trace, posts.First().GetProperty("attachments")[0].GetProperty("text").GetString());
    }
}
