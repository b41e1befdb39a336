/*
 * Types, composes and presses keys on a headless phone and checks the text, caret and focus of a
 * TextInput. Each test starts the phone, builds a field with NewField and taps it to give it the
 * focus, as typing goes to the focused field. Compose shows a word that isn't decided yet; an
 * empty Compose followed by Type is how the input method hands over the final word.
 */
using System.Numerics;
using Engine;
using R3;

namespace Engine.Tests.Input;

public class KeyboardTests
{
    /// <summary>
    /// The settings run last, when the label is already set, so that they can change the label too.
    /// </summary>
    static TextInput NewField(Action<TextInput>? settings = null)
    {
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        var box = new Box("field", canvas) { Grow = new(400, 60) };
        box.Add<Image>();
        var label = new Box("text", box) { Grow = new(360, 40) }.Add<Label>();
        label.Align = Align.Left;
        var field = box.Add<TextInput>();
        field.Label = label;
        settings?.Invoke(field);
        return field;
    }

    [Fact]
    public void A_word_is_composed_before_it_counts()
    {
        using var phone = Headless.Start();
        var field = NewField();
        var ended = "";
        field.Ended.Subscribe(text => ended = text);
        phone.Tap("field");
        phone.Compose("ｎ");
        phone.Compose("ねこ", 0, 2);
        // What is being composed shows in the label but isn't part of Text until it is typed.
        Assert.Equal("", field.Text);
        phone.Compose("");
        phone.Type("猫");
        Assert.Equal("猫", field.Text);
        phone.Press("Enter");
        Assert.Equal("猫", ended);
        Assert.False(field.Focused);
    }

    [Fact]
    public void A_word_is_composed_in_place_of_what_is_selected()
    {
        using var phone = Headless.Start();
        var field = NewField();
        phone.Tap("field");
        phone.Type("やまかわ");
        phone.Press("Ctrl+A");
        phone.Compose("うみ", 0, 2);
        // The composed word stands in for the four selected letters, so the shown text ends at 2
        // and a caret asked for at 6 stops there.
        Assert.Equal(field.Label.Caret(2), field.Label.Caret(6));

        phone.Compose("");
        // Giving up the composing brings the selected letters back, so 2 and 4 are different
        // places again.
        Assert.NotEqual(field.Label.Caret(2), field.Label.Caret(4));
        phone.Type("海");
        Assert.Equal("海", field.Text);
    }

    [Fact]
    public void A_press_elsewhere_keeps_what_was_being_composed_and_Escape_brings_back_the_old_text()
    {
        using var phone = Headless.Start();
        var back = 0;
        using var _ = global::Engine.Device.BackPressed.Subscribe(_ => back++);
        var field = NewField();
        phone.Tap("field");
        phone.Compose("ねこ", 0, 2);
        phone.Tap(new Vector2(10, 10));
        Assert.Equal("ねこ", field.Text);
        Assert.False(field.Focused);

        phone.Tap("field");
        phone.Type("いぬ");
        phone.Press("Escape");
        phone.Step();
        // Escape goes back to the text the field had when it got the focus, not to an empty one.
        Assert.Equal("ねこ", field.Text);
        // The Escape that leaves the field isn't reported as a press of back; only the next one
        // is.
        Assert.Equal(0, back);
        phone.Press("Escape");
        Assert.Equal(1, back);
    }

    [Fact]
    public void A_press_into_a_word_keeps_it_and_has_the_input_method_forget_it()
    {
        using var phone = Headless.Start();
        var field = NewField();
        var typing = true;
        // Notes whether the system's text input was on at the moment the text changed. It starts
        // as true, so a false shows both that a change came and that the input had been stopped by
        // then.
        field.Changed.Subscribe(_ => typing = phone.Window.Typing);
        phone.Tap("field");
        phone.Compose("ねこ", 0, 2);
        phone.Tap("field");

        Assert.Equal(("ねこ", false), (field.Text, typing));
        // The press was on the field itself, so the focus stays and the system's input is on
        // again.
        Assert.True(field.Focused && phone.Window.Typing);
    }

    [Fact]
    public void The_systems_text_input_rests_while_another_window_has_the_focus()
    {
        using var phone = Headless.Start();
        var field = NewField();
        phone.Tap("field");
        Assert.True(phone.Window.Typing);

        phone.Compose("ねこ", 0, 2);
        phone.Send(WindowEventKind.Blur, default);
        phone.Run(0.1);
        // Losing the window's focus keeps the composed word and turns the system's input off, but
        // the field takes up typing again when the focus returns.
        Assert.Equal("ねこ", field.Text);
        Assert.False(phone.Window.Typing);

        phone.Send(WindowEventKind.Focus, default);
        phone.Step();
        Assert.True(phone.Window.Typing);
    }

    [Fact]
    public void A_listener_may_write_back_while_a_word_is_composed()
    {
        using var phone = Headless.Start();
        var field = NewField(f => f.Limit = 5);
        // The listener sets Text from within Changed, so the field has to bear being written to
        // during its own report.
        field.Changed.Subscribe(text => field.Text = text.Replace("x", ""));
        phone.Tap("field");
        phone.Type("axb");
        phone.Compose("か");
        Assert.Equal("ab", field.Text);
        phone.Compose("");
        phone.Type("かきくけこ");
        // "ab" leaves room for three more of the five letters, so the last two are dropped.
        Assert.Equal("abかきく", field.Text);
    }

    [Fact]
    public void What_a_field_refuses_costs_no_other_letter_and_leaves_the_caret_where_it_was()
    {
        using var phone = Headless.Start();
        var field = NewField(f => f.Limit = 5);
        field.Changed.Subscribe(text => field.Text = text.Replace("x", ""));
        phone.Tap("field");
        phone.Type("ねこ");
        phone.Press("Left");
        // The listener takes both letters out again, and the caret has to stay between ね and こ for
        // the next letter to land there.
        phone.Type("xx");
        phone.Type("い");
        Assert.Equal("ねいこ", field.Text);

        phone.Type("ぬとり");
        phone.Type("か");
        // Three letters of five are taken, so ぬ and と fit, り doesn't, and the later か finds the
        // field full.
        Assert.Equal("ねいぬとこ", field.Text);

        // One undo takes back ぬと, so the refused か must not have left a step of its own.
        phone.Press("Ctrl+Z");
        phone.Step();
        Assert.Equal("ねいこ", field.Text);
    }

    [Theory]
    [InlineData(InputKind.Number, "１２円３", "123")]
    [InlineData(InputKind.Secret, "ねこＡｂ！～", "Ab!~")]
    [InlineData(InputKind.Text, "１２円", "１２円")]
    public void What_an_input_method_writes_full_width_counts_in_fields_for_digits_and_plain_letters(InputKind kind, string typed, string taken)
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.Kind = kind);
        phone.Tap("field");
        phone.Compose(typed);
        // Only a secret field shows something other than the composed letters themselves.
        Assert.Equal(kind == InputKind.Secret, field.Label.Composing != typed);
        phone.Compose("");
        phone.Type(typed);
        Assert.Equal(taken, field.Text);
    }

    /// <summary>
    /// In the last row Ctrl+Backspace leaves "a b " and Ctrl+Delete at the start leaves "b ". Two
    /// undos lead back to "a b c", and the redo gives "a b ". The row with Shift+Home pastes
    /// without having copied, so it relies on a new phone's clipboard being empty.
    /// </summary>
    [Theory]
    [InlineData("abc", "Left,Left,Backspace", "bc")]
    [InlineData("abc", "Home,Delete,End,Backspace", "b")]
    [InlineData("a👨‍👩‍👧b", "Left,Backspace", "ab")]
    [InlineData("\uFEFFa\u200Bb\u202Ec", "Left,Backspace", "ac")]  // marks that nobody sees, as in copied text
    [InlineData("abc", "Shift+Left,Ctrl+C,Home,Ctrl+V", "cabc")]
    [InlineData("abc", "Ctrl+A,Ctrl+X,Ctrl+V,Ctrl+V", "abcabc")]
    [InlineData("abc", "Shift+Home,Right,Ctrl+V", "abc")]
    [InlineData("a b、c", "Ctrl+Left,Ctrl+Left,Delete", "a 、c")]
    [InlineData("a b c", "Ctrl+Home,Ctrl+Right,Ctrl+Shift+Right,Delete", "a c")]
    [InlineData("a b", "Ctrl+Shift+Left,Ctrl+Insert,Ctrl+End,Insert,Shift+Insert", "a bb")]
    [InlineData("a b", "Backspace,Ctrl+Z,Ctrl+Z,Ctrl+Y", "a b")]
    [InlineData("ねこ", "Ctrl+A,Delete,Ctrl+Z", "ねこ")]
    [InlineData("a b c", "Ctrl+Backspace,Ctrl+Home,Ctrl+Delete,Ctrl+Z,Ctrl+Z,Ctrl+Shift+Z", "a b ")]
    public void Keys_move_and_edit(string text, string keys, string expected)
    {
        using var phone = Headless.Start();
        var field = NewField();
        phone.Tap("field");
        phone.Type(text);
        foreach (var key in keys.Split(',')) phone.Press(key);
        phone.Step();
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void The_mouse_selects_what_it_is_dragged_over_and_a_double_press_a_word()
    {
        using var phone = Headless.Start();
        var field = NewField();
        phone.Tap("field");
        phone.Type("ねこ いぬ");
        // Waits so that the press of the drag isn't taken together with the tap above as a double
        // press.
        phone.Run(1);
        // Dragged backwards from behind the last letter to index 3, which selects いぬ.
        phone.Drag(At(5), At(3));
        phone.Type("とり");
        Assert.Equal("ねこ とり", field.Text);

        phone.Run(1);
        phone.Tap(At(1));
        phone.Tap(At(1));
        phone.Type("うし");
        Assert.Equal("うし とり", field.Text);

        Vector2 At(int index) => field.Label.Box.ToWorld(new(field.Label.Caret(index).Center, 0)).Flat();
    }

    [Fact]
    public void A_long_line_follows_its_caret_and_comes_back()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.Label.Wrap = false);
        phone.Tap("field");
        phone.Type(new('あ', 40));
        // The label is 360 wide in a box of 400, so its margin makes up 20 of these 22.
        Assert.Equal(field.Box.Rect.Right - 22, Caret(40), 1f);

        phone.Press("Home");
        Assert.Equal(0, field.Label.Box.Shift.X);
        phone.Press("End");
        phone.Press("Enter");
        // Leaving the field brings the line's beginning back into sight, although the caret was at
        // the end.
        Assert.Equal(0, field.Label.Box.Shift.X);

        // Goes through the world into the field's box, so that the shift of the label counts.
        float Caret(int index) => field.Box.ToLocal(field.Label.Box.ToWorld(new(field.Label.Caret(index).X, 0, 0))).X;
    }
}
