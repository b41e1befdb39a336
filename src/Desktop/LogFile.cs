namespace Desktop;

using Engine;

/// <summary>Keeps the errors of client and server in "errors.log". When that is full it becomes "errors.old.log".</summary>
sealed class LogFile(string folder)
{
    const int MostBytes = 256 << 10;

    readonly string path = Path.Combine(folder, "errors.log");
    readonly Lock gate = new();
    string last = "";

    /// <summary>An error that comes in every frame is written once.</summary>
    public void Write(string error)
    {
        lock (gate)
        {
            if (error == last) return;

            last = error;
            try
            {
                if (File.Exists(path) && new FileInfo(path).Length > MostBytes)
                    File.Move(path, Path.ChangeExtension(path, ".old.log"), overwrite: true);
                File.AppendAllText(path, $"{DateTime.UtcNow:u} {error}\n");
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                Log.Print($"The log can't be written: {failure.Message}");
            }
        }
    }
}
