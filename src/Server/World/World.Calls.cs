namespace Varnel.Ostrel.Server.World;

using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using Google.Protobuf;
using Grpc.Core;
using Varnel.Ostrel.Proto;

// The clients' calls, and what each outcome is on the wire.
partial class World
{
    public const int LargestOpenRequest = 4096;

    static readonly JsonSerializerOptions detailJson =
        new(JsonSerializerDefaults.Web) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Answers a signed-in player's call.</summary>
    public Task<TReply> Run<TReply>(ServerCallContext context, Func<Call, TReply> body) where TReply : IDeepCloneable<TReply> =>
        Answer(context, body, mustBeSignedIn: true);

    /// <summary>Answers a signed-in player's call that has nothing to reply.</summary>
    public Task<Empty> Do(ServerCallContext context, Action<Call> body) => Run(context, call =>
    {
        body(call);
        return new Empty();
    });

    /// <summary>Answers a call that needs no token. Anybody on this machine can make it, so it can't be long.</summary>
    /// <param name="before">What takes long. It runs before the other calls have to wait.</param>
    public Task<TReply> RunOpen<TReply>(ServerCallContext context, IMessage request, Func<Call, TReply> body, Action? before = null)
        where TReply : IDeepCloneable<TReply> =>
        Answer(context, body, mustBeSignedIn: false, before: () =>
        {
            CheckOpen(request.CalculateSize());
            before?.Invoke();
        });

    /// <summary>Refuses what comes without a token and is longer than any client's request, since its texts may be kept.</summary>
    public static void CheckOpen(int length)
    {
        if (length > LargestOpenRequest) throw new Refusal("入力された文字が長すぎます。", "TooLong");
    }

    Task<TReply> Answer<TReply>(ServerCallContext context, Func<Call, TReply> body, bool mustBeSignedIn, Action? before = null)
        where TReply : IDeepCloneable<TReply>
    {
        var begun = Stopwatch.GetTimestamp();
        var outcome = "OK";
        try
        {
            before?.Invoke();
            lock (gate) return Task.FromResult(Serve(context, body, mustBeSignedIn));
        }
        catch (SignedOut)
        {
            outcome = "signed out";
            throw Failure(StatusCode.Unauthenticated, 401, "token", "ログインし直してください。");
        }
        catch (Refusal refusal)
        {
            outcome = $"refused: {refusal.Code}";
            throw Failure(StatusCode.FailedPrecondition, 400, refusal.Code, refusal.Message);
        }
        catch (RpcException)
        {
            outcome = "reply lost";
            throw;
        }
        catch (Exception error)
        {
            outcome = $"failed: {error}";
            throw Failure(StatusCode.Internal, 500, "system_err", "サーバーでエラーが発生しました。");
        }
        finally
        {
            options.Log($"{context.Method} {Stopwatch.GetElapsedTime(begun).TotalMilliseconds:0.0} ms {outcome}");
        }
    }

    TReply Serve<TReply>(ServerCallContext context, Func<Call, TReply> body, bool mustBeSignedIn) where TReply : IDeepCloneable<TReply>
    {
        RunAgenda();
        var now = Now;
        var player = mustBeSignedIn ? Sessions.Find(TokenOf(context), now) : 0;
        if (player is not { } me) throw new SignedOut();

        var mishap = Mishaps.Take(context.Method);
        if (mishap == Mishap.Refused) throw new Refusal("ただいま混み合っています。\nもう一度お試しください。");

        // The reply may hold parts of documents, which the next call can change before this one is sent.
        var reply = Transact(me, now, body).Clone();
        if (mishap == Mishap.ReplyLost) throw new RpcException(new(StatusCode.Unavailable, "The connection was lost"));

        // Whoever has just withdrawn could load nothing.
        if (!mustBeSignedIn || Sessions.Find(TokenOf(context), now) != null) Announce(context, me);
        return reply;
    }

    /// <summary>Adds the headers that make the client reload something.</summary>
    void Announce(ServerCallContext context, long player)
    {
        var headers = context.GetHttpContext().Response.Headers;
        headers["q7-master-checksum"] = Master.Checksum;
        foreach (var heard in signals.Where(heard => heard.Player == player).ToList())
        {
            // The notices' own replies already hold the whole list; a signal there would ask for it without end.
            if (heard.Signal == Signal.Notice && context.Method.StartsWith("/notice.Notice/")) continue;
            headers[heard.Signal] = "true";
            signals.Remove(heard);
        }
    }

    static string TokenOf(ServerCallContext context) =>
        context.RequestHeaders.GetValue("authorization") is { } value && value.StartsWith("Bearer ") ? value["Bearer ".Length..] : "";

    static RpcException Failure(StatusCode status, int statusCode, string messageCode, string message) =>
        new(new Status(status, JsonSerializer.Serialize(new { statusCode, messageCode, message }, detailJson)));
}
