/*
 * Feeds ParallelWebRequest with jobs that need no network and checks the order and the kind of its
 * answers.
 */
namespace Client.Tests.Assets;

using Corvel.Net;
using Engine;
using R3;

public sealed class DownloadQueueTests
{
    [Theory]
    [InlineData("unsendable")]
    [InlineData("unreadable")]
    public void A_job_that_throws_is_answered_with_an_error_and_holds_up_no_other(string broken)
    {
        using var phone = Headless.Start();
        // With one job at a time the order of the answers is the order of sending, and a job that
        // got stuck would block the next.
        using var queue = new ParallelWebRequest<string>(baseUrl: "", parallel: 1, timeout: 0);
        List<string> heard = [];
        queue.DownloadedObservable.Subscribe(download => heard.Add($"got {download.Content}"));
        queue.ErroredObservable.Subscribe(failure => heard.Add($"failed {failure.FilePath}"));

        queue.AddRequest(new Job(broken));
        queue.AddRequest(new Job("sound"));
        phone.Run(0.5);

        Assert.Equal([$"failed {broken}", "got sound"], heard);
    }

    [Fact]
    public void Jobs_come_in_their_order_but_an_urgent_one_before_all_that_wait()
    {
        using var phone = Headless.Start();
        using var queue = new ParallelWebRequest<string>(baseUrl: "", parallel: 1, timeout: 0);
        List<string> heard = [];
        queue.DownloadedObservable.Subscribe(download => heard.Add(download.Content));

        // Nothing is sent while the jobs are being added, so the urgent one, added last, still
        // overtakes "first".
        foreach (var name in (string[])["first", "second", "third"]) queue.AddRequest(new Job(name));
        queue.AddRequest(new Job("urgent"), insertTop: true);
        phone.Run(0.5);

        Assert.Equal(["urgent", "first", "second", "third"], heard);
    }

    /// <summary>
    /// Succeeds at once unless its name asks for a failure, which then comes as an exception and
    /// not through IsError.
    /// </summary>
    sealed class Job(string name) : IDownloader<string>
    {
        public string FilePath => name;
        public bool IsDone { get; private set; }
        public bool IsError => false;
        public long ResponseCode => 200;
        public string Error => "";

        /// <summary>
        /// The throw comes before the assignment, so an unsendable job never becomes done.
        /// </summary>
        public void Send(string baseUrl, int timeout) => IsDone = name == "unsendable" ? throw new IOException() : true;
        /// <summary>
        /// An unreadable job is sent and done like a sound one and fails only when its content is
        /// fetched.
        /// </summary>
        public string GetContent() => name == "unreadable" ? throw new InvalidDataException() : name;
        public IDownloader<string> Clone() => new Job(name);
        public void Dispose() { }
    }
}
