/*
 * Checks that Log.Error returns normally though both the console's error output and a listener of
 * Log.Written throw, and that the listener still gets the line.
 */
using System.Text;
using Engine;

namespace Engine.Tests.Core;

public class LogTests
{
    /// <summary>The file that a desktop keeps a program's output in, on a full disk.</summary>
    sealed class FullFile : TextWriter
    {
        public override Encoding Encoding => Encoding.UTF8;
        /// <summary>
        /// TextWriter's other Write methods end in this one by default, so any text written fails.
        /// </summary>
        public override void Write(char value) => throw new IOException("No space left on device");
    }

    [Fact]
    public void An_output_that_takes_no_more_ends_neither_the_game_nor_the_log()
    {
        var lines = new List<string>();
        void Listen(string line)
        {
            lines.Add(line);
            throw new IOException("No space left on device");
        }

        var before = Console.Error;
        Console.SetError(new FullFile());
        Log.Written += Listen;
        try
        {
            Log.Error("oops");
            Assert.Equal(["oops"], lines);
        }
        finally
        {
            Log.Written -= Listen;
            Console.SetError(before);
        }
    }
}
