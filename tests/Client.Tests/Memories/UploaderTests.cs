/*
 * Uploads pictures through AwsFileUploader to the storage of a local Online server and judges by
 * the order of the calls that arrive there. A good upload asks for a URL, puts the bytes and
 * reports completion. A failed put is tried once more with the same URL, and without a successful
 * put there is no report.
 */
namespace Client.Tests.Memories;

using Client.Tests.Framework;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;

public sealed class UploaderTests
{
    [Fact]
    public void Pictures_sent_side_by_side_can_each_be_fetched_from_their_saved_paths()
    {
        using var online = new Online();
        online.Join();
        var uploader = new AwsFileUploader(online.Network);
        // The pictures differ in size and format, so paths that were mixed up between the two
        // uploads would show in the bytes.
        byte[][] pictures = [new Texture(2, 2).ToPng(), new Texture(3, 3).ToJpeg(80)];

        var paths = online.Await(Task.WhenAll(
            uploader.UploadPngAsync(pictures[0], UploadKind.Coordinate), uploader.UploadJpegAsync(pictures[1], UploadKind.MemoriesPhoto)));

        var fetches = paths.Select(path => new WebRequest(path!).Send()).ToList();
        Assert.True(online.Phone.Until(() => fetches.TrueForAll(fetch => fetch.Done)));
        Assert.Equal(pictures, fetches.Select(fetch => fetch.Bytes));
    }

    /// <summary>Takes the ten real seconds of the first attempt.</summary>
    [Fact]
    public void An_attempt_that_the_storage_leaves_unanswered_is_given_up_and_repeated()
    {
        using var online = new Online();
        online.Join();
        var attempts = 0;
        var ended = new TaskCompletionSource();
        online.Answering = line =>
        {
            // Only the first PUT is held. The counter is raised atomically because this runs on
            // the server's side, outside the test's thread.
            if (line.StartsWith("PUT") && Interlocked.Increment(ref attempts) == 1) ended.Task.Wait();
        };

        var upload = new AwsFileUploader(online.Network).UploadPngAsync(new Texture(2, 2).ToPng(), UploadKind.Coordinate);
        try
        {
            Assert.NotNull(online.Phone.Result(upload));
        }
        finally
        {
            // Done even if the assertion fails, since the held answer would otherwise wait on
            // while the server is being shut down.
            ended.SetResult();
        }
        // One URL serves both attempts: the repetition doesn't ask for another.
        Assert.Equal("GetPresignedURL PUT PUT UploadComplete", online.Calls);
    }

    [Fact]
    public void A_picture_that_the_storage_refuses_twice_is_never_reported_as_complete()
    {
        using var online = new Online();
        online.Join();

        // Three bytes are no PNG, so the storage turns them down both times and the caller gets
        // null instead of a path.
        Assert.Null(online.Await(new AwsFileUploader(online.Network).UploadPngAsync([1, 2, 3], UploadKind.Coordinate)));
        Assert.Equal("GetPresignedURL PUT PUT", online.Calls);
    }
}
