/*
 * Checks how a bundle's bytes are read back: whole, from a file on disk, cut short, and with an
 * index forged by hand. Sample builds the archive in memory for the tests that need a good one,
 * and the forged ones are written out as text. Input that cannot be read is expected to give null,
 * not an exception. The last test covers the checksum that is taken over the same bytes.
 */
using System.Text;

namespace Engine.Tests.Assets;

public class BundleFileTests
{
    /// <summary>
    /// Holds a nested path, an asset of no bytes, and a name and text outside ASCII, where three
    /// characters take nine bytes, so a length counted in characters would show.
    /// </summary>
    static byte[] Sample()
    {
        var writer = new BundleWriter("pot/items/1-2");
        writer.Add("UI/System/Blackout.xml", "<Node name=\"Blackout\"/>"u8.ToArray());
        writer.Add("empty.txt", Array.Empty<byte>());
        writer.Add("ねこ.txt", "にゃあ"u8.ToArray());
        return writer.ToArray();
    }

    [Fact]
    public void Assets_come_back_under_their_paths_in_any_case()
    {
        var bundle = BundleFile.Read(Sample())!;

        Assert.Equal("pot/items/1-2", bundle.Name);
        // The order ignores case and isn't the order of adding: by plain character codes "UI"
        // would come before "empty.txt".
        Assert.Equal(["empty.txt", "UI/System/Blackout.xml", "ねこ.txt"], bundle.Paths);
        Assert.Equal("<Node name=\"Blackout\"/>", Encoding.UTF8.GetString(bundle["ui/system/blackout.XML"]!.Value.Span));
        Assert.Equal("にゃあ", Encoding.UTF8.GetString(bundle["ねこ.txt"]!.Value.Span));
        Assert.Null(bundle["other.txt"]);
    }

    [Fact]
    public void A_bundle_on_the_disk_keeps_its_assets_when_its_file_goes()
    {
        var path = Path.GetTempFileName();
        File.WriteAllBytes(path, Sample());
        var bundle = BundleFile.Open(path)!;

        // The assets are asked for only after this, so they can't be read from the path again.
        File.Delete(path);

        Assert.Equal("にゃあ", Encoding.UTF8.GetString(bundle["ねこ.txt"]!.Value.Span));
        Assert.True(bundle["empty.txt"]!.Value.IsEmpty);
    }

    [Fact]
    public void A_file_cut_off_anywhere_is_no_bundle()
    {
        var whole = Sample();
        // Stops one byte short of the whole, which would be read.
        for (var length = 0; length < whole.Length; length++) Assert.Null(BundleFile.Read(whole.AsMemory(0, length)));
    }

    /// <summary>
    /// An index has a head line, a path, tab and length for each asset, and an empty line before
    /// the contents, here the two bytes "xx". The lengths -2 and 4 add up to those two bytes, so a
    /// check of the sum alone would let them pass. The two lengths of 1 fit as well, but their
    /// paths differ only in case.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("bundle 2 a\n\n")]
    [InlineData("bundle 1 a\na.xml\t2147483647\n\nxx")]
    [InlineData("bundle 1 a\na.xml\t99999999999999\n\nxx")]
    [InlineData("bundle 1 a\na.xml\t-2\nb.xml\t4\n\nxx")]
    [InlineData("bundle 1 a\na.xml\t1\nA.xml\t1\n\nxx")]
    [InlineData("bundle 1 a\na.xml 2\n\nxx")]
    [InlineData("bundle 1 a\n\t2\n\nxx")]
    public void A_forged_index_gives_nothing(string file) => Assert.Null(BundleFile.Read(Encoding.UTF8.GetBytes(file)));

    [Fact]
    public void Any_changed_byte_changes_the_checksum()
    {
        var file = Sample();
        var crc = Crc.Of(file);
        for (var i = 0; i < file.Length; i++)
        {
            // Flips the lowest bit; the same step after the check puts it back, so each round
            // differs from the sample in one byte.
            file[i] ^= 1;
            Assert.NotEqual(crc, Crc.Of(file));
            file[i] ^= 1;
        }
    }
}
