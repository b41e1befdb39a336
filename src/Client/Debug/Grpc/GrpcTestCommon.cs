/*
 * Appends one left-aligned line of text to a scroll view, as a label in a new box under the view's
 * content.
 */
namespace Varnel.Ostrel.Develop;

public static class GrpcTestCommon
{
    public static void AddTextItem(ScrollView target, string textObjName, string text)
    {
        var row = new Box(textObjName, target.Content) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, Grow = new(500, 200) };
        var label = row.Add<Label>();
        label.Text = text;
        label.Size = 40;
        label.Align = Align.Left;
    }
}
