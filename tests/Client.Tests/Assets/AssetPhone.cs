namespace Client.Tests.Assets;

using System.Security;
using Client.Tests.Framework;
using Corvel;
using Corvel.Asset;
using Engine;
using R3;
using Varnel.Ostrel;

/// <summary>A phone with the assets of some content server.</summary>
sealed class AssetPhone : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("assets-").FullName;
    readonly Headless phone = Headless.Start();

    public AssetPhone(string baseUrl, string password = "password")
    {
        Files.Use(folder);
        Password = new SecureString().Set(password);
        Start(baseUrl);
    }

    public AssetHandler Assets { get; private set; } = null!;
    public List<LoadException> Errors { get; } = [];
    public SecureString Password { get; }

    /// <summary>Every file that counts as a cached bundle, as "name/hash".</summary>
    public string[] Cached => [.. Directory.GetFiles(CachePath, "*", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(CachePath, file).Replace('\\', '/')).Where(file => file != "AssetCrcEnc")
        .Order(StringComparer.Ordinal)];

    public string CachePath => Path.Combine(Files.Data, "ab");

    /// <summary>As after a start of the program: what ran before is gone, the disk is as it was.</summary>
    public void Start(string baseUrl)
    {
        foreach (var bundle in Bundle.Loaded) bundle.Unload(true);
        Assets = new(baseUrl, [], Password, CachePath);
        Assets.ErrorObservable.Subscribe(Errors.Add);
    }

    public T Load<T>(string xml) where T : Thing => phone.Load<T>(xml);

    public long Garbage(int frames) => phone.Garbage(frames);

    public void Run(double seconds) => phone.Run(seconds);

    public void Until(Func<bool> condition, double seconds = 60) => Assert.True(phone.Until(condition, seconds));

    public void Await(Task task)
    {
        Until(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    /// <summary>All that a stream carries until it ends.</summary>
    public List<T> Await<T>(Observable<T> stream)
    {
        List<T> values = [];
        var ended = false;
        stream.Subscribe(values.Add, _ => ended = true);
        Until(() => ended);
        return values;
    }

    public void Dispose()
    {
        Assets.Dispose();
        phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
