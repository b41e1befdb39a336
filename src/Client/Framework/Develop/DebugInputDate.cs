/*
 * Edits a DateTime through a text field and six dropdowns that are kept in step. Typed text goes
 * through CurrentTime and then Show, which rewrites the field and all lists; a choice in a list
 * goes through Choose, which rebuilds the moment from the lists and rewrites the text. Both report
 * through the CurrentTime setter, whereas Setup fills the fixed lists and shows its moment
 * silently.
 */
namespace Corvel.Develop;

/// <summary>A moment, typed or put together from six lists.</summary>
public sealed class DebugInputDate : Component, IContent<DateTime>
{
    const int FirstYear = 2018, LeastYears = 10;

    [FromTemplate] TextInput inputField = null!;
    [FromTemplate] Dropdown yearDropdown = null!;
    [FromTemplate] Dropdown monthDropdown = null!;
    [FromTemplate] Dropdown dayDropdown = null!;
    [FromTemplate] Dropdown hourDropdown = null!;
    [FromTemplate] Dropdown minuteDropdown = null!;
    [FromTemplate] Dropdown secondsDropdown = null!;

    DateTime currentTime;
    Action<DateTime>? onChanged;

    public DateTime CurrentTime
    {
        get => currentTime;
        set
        {
            currentTime = value;
            onChanged?.Invoke(value);
        }
    }

    public DateTime GetValue() => CurrentTime;

    public void Setup(DateTime now, Action<DateTime>? onChanged)
    {
        // Sets the field rather than the property, so that onChanged isn't called for the initial
        // value.
        currentTime = now;
        this.onChanged = onChanged;
        Fill(monthDropdown, 1, 12);
        Fill(hourDropdown, 0, 24);
        Fill(minuteDropdown, 0, 60);
        Fill(secondsDropdown, 0, 60);
        Show();
    }

    protected override void OnCreate()
    {
        foreach (var list in (Dropdown[])[yearDropdown, monthDropdown, dayDropdown, hourDropdown, minuteDropdown, secondsDropdown])
            list.Changed.Subscribe(_ => Choose());
        inputField.Ended.Subscribe(text =>
        {
            // Text that can't be parsed leaves the moment alone, and Show then puts the old text
            // back.
            if (DateTime.TryParse(text, out var typed)) CurrentTime = typed;
            Show();
        });
    }

    /// <summary>Takes the moment from the lists. Shorter months end the choice of days.</summary>
    void Choose()
    {
        // Must come before the day is read, because the DateTime constructor throws for a day that
        // the month lacks, such as 31 February.
        UpdateDays(ToInt(yearDropdown), ToInt(monthDropdown));
        CurrentTime = new(
            ToInt(yearDropdown), ToInt(monthDropdown), ToInt(dayDropdown),
            ToInt(hourDropdown), ToInt(minuteDropdown), ToInt(secondsDropdown));
        inputField.Text = $"{CurrentTime}";
    }

    void Show()
    {
        inputField.Text = $"{currentTime}";
        // The list grows to reach the current year: 2030 gives 13 entries, 2018 to 2030, while
        // 2020 gives the least, 2018 to 2027.
        Fill(yearDropdown, FirstYear, Math.Max(LeastYears, currentTime.Year - FirstYear + 1));
        UpdateDays(currentTime.Year, currentTime.Month);
        // Indices count from 0, so March is entry 2, while hours, minutes and seconds equal
        // theirs. Quiet, or Choose would run while the lists are half set.
        yearDropdown.Set(currentTime.Year - FirstYear, quiet: true);
        monthDropdown.Set(currentTime.Month - 1, quiet: true);
        dayDropdown.Set(currentTime.Day - 1, quiet: true);
        hourDropdown.Set(currentTime.Hour, quiet: true);
        minuteDropdown.Set(currentTime.Minute, quiet: true);
        secondsDropdown.Set(currentTime.Second, quiet: true);
    }

    void UpdateDays(int year, int month)
    {
        var days = DateTime.DaysInMonth(year, month);
        if (dayDropdown.Options.Count != days) Fill(dayDropdown, 1, days);
    }

    static void Fill(Dropdown list, int first, int count) =>
        list.Options = [.. Enumerable.Range(first, count).Select(number => $"{number:00}")];

    /// <summary>
    /// Reads the number back from the entry's text, so "07" gives 7. Entries must stay plain
    /// integers.
    /// </summary>
    static int ToInt(Dropdown list) => int.Parse(list.Options[list.Index]);
}
