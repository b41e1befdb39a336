/*
 * Builds a scrolling list of 10,000 themes on a headless phone and checks which bundles it shows
 * and where they stand. The list asks for themes by index through a delegate over a list that the
 * test changes later, so a change of length has to be followed by UpdateSource. Layout takes
 * effect while the phone runs, hence the short Run before the positions are read. Check then
 * compares neighbouring bundles from top to bottom.
 */
namespace Client.Tests.Items;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Master;

public sealed class ItemThemeLayoutTests
{
    [Fact]
    public void Ten_thousand_themes_stand_where_their_items_leave_them_room()
    {
        using var phone = Headless.Start();
        var list = phone.Show<ThemeList>("""
            <ThemeList name="list" at="fill" bundleTemplate="bundle" >
              <ScrollView content="content"/> <Mask/> <Image/>
              <LayoutGroupList name="content" at="top-fill" spacing="10"/>
              <ThemeBundle name="bundle" at="top 0 0 700 300" themeNameText="name" completeObject="complete" layoutGroup="cells" cellTemplate="ItemCell">
                <Label name="name" at="top-fill 0 40"/> <Node name="complete"/>
                <Node name="cells" at="fill"><Grid insets="20 50 20 20" cell="100 100" spacing="10 10"/></Node>
              </ThemeBundle>
              <Node name="Viewport" active="false"><ThemeCell name="ItemCell" at="center 0 0 100 100"/></Node>
            </ThemeList>
            """);
        // Six cells fit a row. Every third theme has two rows.
        var themes = Enumerable.Range(0, 10_000)
            .Select(at => new ThemeGroup<ThemeItem>(
                new() { Name = $"Theme {at}", StoreList = { new StoreInfo { Id = $"{at}" } } },
                [.. Enumerable.Range(0, at % 3 == 0 ? 7 : 6).Select(item => new ThemeItem($"{at}-{item}"))]))
            .ToList();
        // An index past the end gives null instead of throwing. The last delegate receives a store
        // id, so the theme at index 1 alone counts as complete.
        list.Setup(themes.Count, at => themes.ElementAtOrDefault(at), id => id == "1");
        phone.Run(0.1);
        Check(0);
        Assert.Equal([false, true, false], list.Shown.Take(3).Select(bundle => bundle.Node.Find("complete")!.Active));
        var cells = list.Shown.First().Node.Below<ThemeCell>();
        // Cells stand 110 apart, 100 wide with a gap of 10. A seventh would need 760 of the
        // bundle's 700, so it starts a second row at 24 again.
        Assert.Equal([24, 134, 244, 354, 464, 574, 24], cells.Select(cell => cell.Box.Corner(0).X));
        list.UpdateSelect();
        Assert.Equal(1, cells[0].Updates);

        list.View.Normalized = new(0, 0);
        phone.Run(0.1);
        Assert.Equal("Theme 9999", Name(list.Shown.Last()));
        // Sleeping bundles are counted too, which shows that bundles are reused and not made for
        // each of the 10,000 themes.
        Assert.InRange(list.Node.Below<ThemeBundle>(sleeping: true).Count, 5, 20);

        // The same place still shows the same themes; with fewer of them, the last ones.
        var before = list.Shown.Select(Name).ToArray();
        list.UpdateSource(9_999);
        list.UpdateSource(10_000);
        phone.Run(0.1);
        Check(9_990);
        // Themes 9000 to 9999 move to indexes 0 to 999. The old scroll position now lies past the
        // end, so the list has to settle on its last themes, which are the same ones as before.
        themes.RemoveRange(0, 9_000);
        list.UpdateSource(1_000);
        phone.Run(0.1);
        Assert.Equal(before, list.Shown.Select(Name));

        static string Name(ThemeBundle bundle) => bundle.Node.Find("name")!.Get<Label>()!.Text;

        void Check(int from)
        {
            foreach (var (one, next) in list.Shown.Zip(list.Shown.Skip(1)))
            {
                var index = int.Parse(Name(one).Split(' ')[1]);
                Assert.True(index >= from);
                Assert.Equal($"Theme {index + 1}", Name(next));
                // Insets take 70 of the height: one row gives 70 + 100 = 170, two rows give 70 +
                // 100 + 10 + 100 = 280.
                Assert.Equal(index % 3 == 0 ? 280 : 170, one.Box.Rect.Height);
                Assert.Equal(one.Box.Rect.Height + 10, one.Box.Shift.Y - next.Box.Shift.Y);
            }
        }
    }
}
