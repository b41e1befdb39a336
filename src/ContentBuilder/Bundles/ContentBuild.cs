using System.Collections.Concurrent;
using ContentBuilder.Checks;
using ContentBuilder.Manifests;
using ContentBuilder.Master;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// Turns the content folder into the build folder: "builtin.bundle", and for the content server "bundles/" with their lists and
/// "art/". What can't be built is reported with file and line; everything else is built all the same.
/// </summary>
public sealed class ContentBuild(string content, string build)
{
    public const string Builtin = "builtin.bundle";

    readonly string content = Path.GetFullPath(content);
    readonly string build = Path.GetFullPath(build);

    public bool Run(TextWriter output, TextWriter errors)
    {
        Directory.CreateDirectory(build);
        var faults = new ConcurrentBag<string>();
        var stamps = new Stamps(Path.Combine(build, "stamps"));
        var plans = Plan(faults);
        var isWhole = faults.IsEmpty;
        var built = 0;
        // One by one, since a worker that took several pieces of music at once would still render them when all others are done.
        Parallel.ForEach(Partitioner.Create(plans, EnumerablePartitionerOptions.NoBuffering), plan =>
        {
            var hash = Stamps.Hash(content, plan.Inputs, plan.Tool ?? Stamps.Drawings);
            var target = Path.Combine(build, plan.Name);
            if (stamps.Knows(plan.Name, hash) && File.Exists(target)) return;

            Try(faults, () =>
            {
                var bundle = new BundleWriter(plan.Name == Builtin ? "builtin" : plan.Name["bundles/".Length..]);
                // The program's own bundle changes with every template; it keeps only its costly parts.
                if (plan.Name == Builtin) plan.Fill(bundle);
                else BundleCache.Fill(bundle, build, plan.Name, hash, plan.Fill);
                Write(target, bundle.ToArray());
                stamps.Set(plan.Name, hash);
                Interlocked.Increment(ref built);
            });
        });
        // One faulty source hides others from the plan; what was built from those stays.
        if (isWhole)
        {
            foreach (var gone in stamps.Forget(plans.Select(plan => plan.Name).ToHashSet())) File.Delete(Path.Combine(build, gone));
            Try(faults, () => BundleLists.Write(content, build, plans));
        }
        stamps.Save();
        BundleCache.DeleteUnused(build);
        WriteUnbundled(faults);

        foreach (var fault in faults.Order(StringComparer.Ordinal)) errors.WriteLine(fault);
        output.WriteLine($"{built} of {plans.Count} bundles built");
        return faults.IsEmpty;
    }

    /// <summary>Writes pictures, pages and tables, and checks the names that they and the clips refer to.</summary>
    void WriteUnbundled(ConcurrentBag<string> faults)
    {
        Try(faults, () => PublishedPictures.Write(content, build));
        Try(faults, () => Pages.Write(content, build));
        Try(faults, () =>
        {
            foreach (var fault in NameCheck.Faults(content).Concat(ClipCheck.Faults(content))) faults.Add(fault.Message);
        });
        foreach (var fault in MasterTables.Write(content, build)) faults.Add(fault.Message);
    }

    static void Try(ConcurrentBag<string> faults, Action work)
    {
        try
        {
            work();
        }
        catch (AggregateException e) when (e.Flatten().InnerExceptions.All(one => one is ContentException))
        {
            foreach (var fault in e.Flatten().InnerExceptions) faults.Add(fault.Message);
        }
        catch (ContentException e)
        {
            faults.Add(e.Message);
        }
    }

    List<BundlePlan> Plan(ConcurrentBag<string> faults)
    {
        var plans = new List<BundlePlan>();
        var sounds = new PackedSounds(content, build);
        foreach (var source in new Func<IEnumerable<BundlePlan>>[]
        {
            () => BuiltinSounds.AddTo(BuiltinFolder.Plan(Path.Combine(content, "builtin"), build), Path.Combine(content, "sounds"), build),
            () => SoundBundles.Plan(Path.Combine(content, "sounds")),
            () => ItemFolders.Plan(Path.Combine(content, "items"), sounds),
            () => AssetFolders.Plan(content, sounds),
            () => ClipFolder.Plan(Path.Combine(content, "clips")),
        })
        {
            Try(faults, () => plans.AddRange(source()));
        }
        return plans;
    }

    /// <summary>Replaces the file in one step, so that a running game never reads half a bundle.</summary>
    internal static void Write(string file, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var fresh = $"{file}.{Path.GetRandomFileName()}.new";
        try
        {
            File.WriteAllBytes(fresh, bytes);
            File.Move(fresh, file, overwrite: true);
        }
        finally
        {
            // It is still there if the disk is full.
            File.Delete(fresh);
        }
    }
}
