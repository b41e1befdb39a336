/*
 * Fills the list under "scroll", then ties the field's counter and underline to its input until
 * the component goes.
 */
using Engine;
using R3;

namespace Showcase;

/// <summary>A field that counts its characters, over a list of 10,000 rows.</summary>
sealed class Search : Component
{
    protected override void OnCreate()
    {
        Node.Find("scroll")!.Add<FriendList>().Fill(10_000);

        var field = Node.Find("field")!;
        var (input, count, line) = (field.Get<TextInput>()!, field.Find("count")!.Get<Label>()!, field.Find("line")!.Get<Image>()!);
        input.Changed.Subscribe(text => count.Text = $"{text.Length} / {input.Limit}").AddTo(this);
        // The counter works with each TextInput, but selection is told only by this subclass.
        if (input is not Varnel.Ostrel.Q7InputField told) return;

        told.onSelected.Subscribe(on => line.Color = on ? new Rgba(0xBB, 0x90, 0xF1) : new Rgba(0xCC, 0xCC, 0xCC)).AddTo(this);
    }
}
