namespace Desktop;

/// <summary>Words about what the desktop tells a player who looks elsewhere.</summary>
static class NoticeWords
{
    [Word("told")]
    static void Told(Drive drive, string text)
    {
        if (!drive.Phone.Until(() => IsTold(drive, text), Drive.Patience))
            throw new InvalidOperationException($"The desktop has told nothing of '{text}'. {List(drive)}");
    }

    [Word("untold")]
    static void Untold(Drive drive, string text)
    {
        if (IsTold(drive, text)) throw new InvalidOperationException($"The desktop has told of '{text}'. {List(drive)}");
    }

    /// <summary>The player clicks on the last notice that contains the text.</summary>
    [Word("answer")]
    static void Answer(Drive drive, string text)
    {
        Told(drive, text);
        drive.Phone.Notices.Last(notice => notice.Text.Contains(text)).Click();
    }

    static bool IsTold(Drive drive, string text) => drive.Phone.Notices.Any(notice => notice.Text.Contains(text));

    static string List(Drive drive) => string.Concat(drive.Phone.Notices.Select(notice => $"\n{notice.Title}: {notice.Text}"));
}
