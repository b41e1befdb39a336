/*
 * Gives CategorySelectLayer a concrete form over days of the week, whose toggles are the day
 * entries of the markup, with nothing to check in the settings.
 */
namespace Client.Tests.Shell;

using Engine;
using Varnel.Ostrel;
using static Varnel.Ostrel.CategoryTabInfo;
using static Varnel.Ostrel.Master.SettingMasterRepository;

public sealed class Tabs : CategorySelectLayer<DayOfWeek>
{
    [FromTemplate] List<DayTab> days = [];

    protected override IReadOnlyList<TabInfo<DayOfWeek>> Toggles => days;

    protected override void CheckCategories(CategoryData setting) { }

    public sealed class DayTab : TabInfo<DayOfWeek>;
}
