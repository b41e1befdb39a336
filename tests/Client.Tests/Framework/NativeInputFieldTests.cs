/*
 * Checks an input field as a user meets it: typing, composing with an input method, moving the
 * caret, selecting, cancelling and submitting. NewField builds the field in a fresh layer and
 * writes its events into heard, and the tests then work the keys and the finger through the
 * headless phone. Composed text is not part of the field's text until it is taken over, which a
 * press elsewhere does, and many cases turn on what the limits leave of it then.
 */
namespace Client.Tests.Framework;

using Corvel.UI;
using Engine;
using R3;

public class NativeInputFieldTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for every test and every row of a theory, so this
    /// list starts empty each time.
    /// </summary>
    readonly List<string> heard = [];

    [Fact]
    public void A_text_may_run_over_its_limit_while_it_is_composed_and_counted()
    {
        using var phone = Headless.Start();
        var field = NewField(field =>
        {
            field.characterLimit = 3;
            // The text may hold 3 + 2 = 5 letters, though it counts as valid only up to 3. So of
            // the four letters typed after the first two, three get in.
            field.characterLimitBuffer = 2;
        });
        phone.Tap("field");
        // The composed letters reach neither the text nor the events, so nothing of them appears
        // in heard.
        phone.Compose("ねこねこ", 0, 4);
        Assert.Equal("", field.text);
        phone.Compose("");
        phone.Type("猫猫");
        phone.Type("いぬとり");

        Assert.Equal("猫猫いぬと", field.text);
        Assert.False(field.IsValidCharacterLimit());
        Assert.Equal(["select True", "猫猫", "2/3", "猫猫いぬと", "5/3"], heard);
    }

    [Fact]
    public void The_caret_stays_for_icons_after_a_press_elsewhere_has_taken_the_composition()
    {
        using var phone = Headless.Start();
        var field = NewField(field =>
        {
            field.enableInlineIcon = true;
            field.characterLimit = 5;
            field.lineType = NativeInputField.LineType.MultiLineNewline;
        });
        phone.Tap("field");
        phone.Type("いぬ");
        phone.Press("Left");
        phone.Compose("ね");
        phone.Tap(new System.Numerics.Vector2(5, 5));
        Assert.Equal("いねぬ", field.text);
        Assert.Equal(2, field.OnChangedCaretPosition.CurrentValue);

        field.InsertText("[x]", field.OnChangedCaretPosition.CurrentValue);
        Assert.Equal("いね[x]ぬ", field.text);
        Assert.Equal(5, field.OnChangedCaretPosition.CurrentValue);
        // An icon counts as one letter, so 3 letters and [x] make 4, while the caret moves on by
        // all three characters, from 2 to 5.
        Assert.Equal(4, field.textLengthOnDisplay);

        // There is room for one more of the 5, so the first icon goes in whole and the second is
        // left out.
        field.InsertText("[x][x]", 0);
        Assert.Equal("[x]いね[x]ぬ", field.text);

        // Here [z] is counted by its characters and is cut in the middle at 5, while [x] below
        // counts as one and stays whole.
        field.text = "いねぬ[z][x]";
        Assert.Equal("いねぬ[z", field.text);
        field.text = "いねぬと[x][y]";
        Assert.Equal("いねぬと[x]", field.text);
    }

    /// <summary>
    /// Left puts the caret before the last letter. In the first case a makes the text six long and
    /// b is refused, rather than pushing out the 5; in the second x and y are no digits, and 3 and
    /// 4 go in between 1 and 2.
    /// </summary>
    [Theory]
    [InlineData(NativeInputField.ContentType.Standard, "12345", "ab", "1234a5")]
    [InlineData(NativeInputField.ContentType.IntegerNumber, "12", "x3y4", "1342")]
    public void What_is_typed_in_the_midst_keeps_its_order_and_pushes_nothing_out(NativeInputField.ContentType type, string text, string typed, string accepted)
    {
        using var phone = Headless.Start();
        var field = NewField(field =>
        {
            field.contentType = type;
            field.characterLimit = 6;
        });
        field.text = text;
        phone.Tap("field");
        phone.Press("Left");
        foreach (var letter in typed) phone.Type($"{letter}");
        Assert.Equal(accepted, field.text);

        // The press hands over the composed letter, but the first text is full and the second
        // takes only digits, so neither changes.
        phone.Compose("ね");
        phone.Tap(new System.Numerics.Vector2(5, 5));
        Assert.Equal(accepted, field.text);
    }

    [Fact]
    public void A_press_elsewhere_in_a_full_text_costs_only_letters_of_the_word_that_was_composed()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.characterLimit = 8);
        phone.Tap("field");
        phone.Type("いぬとねこ");
        phone.Press("Home");
        // Five letters stand in a field for eight, so only three of the four composed ones fit;
        // those that stood there before stay.
        phone.Compose("うしうま", 4);
        phone.Tap("field");
        Assert.Equal("うしういぬとねこ", field.text);

        phone.Type("と");
        Assert.Equal("うしういぬとねこ", field.text);
    }

    [Fact]
    public void Typing_goes_on_at_a_selection_that_the_screen_has_set()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.text = "いぬ");
        phone.Tap("field");
        field.MoveTextStart(shift: false);
        phone.Type("こ");
        Assert.Equal("こいぬ", field.text);

        field.SelectAll();
        phone.Type("ねこ");
        Assert.Equal("ねこ", field.text);
    }

    [Fact]
    public void The_caret_never_stands_inside_a_letter_that_has_come_under_it()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.text = "いぬ");
        phone.Tap("field");
        phone.Press("Left");
        // The first letter takes two UTF-16 units, so the caret, at 1 until now, would stand
        // between its halves. It has to move behind the letter, to 2, or the insertion would split
        // it.
        field.text = "𠮷いぬ";
        field.InsertText("[x]", field.OnChangedCaretPosition.CurrentValue);

        Assert.Equal("𠮷[x]いぬ", field.text);
    }

    [Fact]
    public void An_icon_is_deleted_as_one_letter()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.enableInlineIcon = true);
        phone.Tap("field");
        field.InsertText("いぬ[x]", 0);
        phone.Step();
        phone.Type("ね");
        phone.Press("Left");
        // The caret stands right behind the icon, and one Backspace takes all three of its
        // characters.
        phone.Press("Backspace");

        Assert.Equal("いぬね", field.text);
    }

    [Fact]
    public void Escape_brings_back_the_old_text_and_still_ends_the_edit()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.text = "いぬ");
        phone.Tap("field");
        phone.Type("ねこ");
        phone.Press("Escape");
        phone.Step();

        Assert.Equal("いぬ", field.text);
        Assert.True(field.wasCanceled);
        // The end of the edit reports the old text, and it comes before the field is deselected.
        Assert.Equal(["end いぬ", "select False"], heard[^2..]);
    }

    [Fact]
    public void Enter_ends_a_field_that_submits_wherever_the_caret_stands()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.lineType = NativeInputField.LineType.MultiLineSubmit);
        phone.Tap("field");
        phone.Type("ねこ");
        phone.Press("Left");
        phone.Press("Enter");

        Assert.False(field.isFocused);
        Assert.Equal("ねこ", field.text);
        // The first entry, the selection, is skipped. No limit was set, so the count reports 0 for
        // it, and Enter leaves no line break in the text.
        Assert.Equal(["ねこ", "2/0", "end ねこ", "select False"], heard[1..]);
    }

    /// <summary>
    /// Letters that do not fit are dropped and the rest move together: a name keeps one apostrophe,
    /// an integer a minus only in front, a decimal one separator, and an address one @ and no two
    /// dots in a row.
    /// </summary>
    [Theory]
    [InlineData(NativeInputField.ContentType.Name, "john o'neil o'x", "John O'neil Ox")]
    [InlineData(NativeInputField.ContentType.IntegerNumber, "-12-a3.4", "-1234")]
    [InlineData(NativeInputField.ContentType.DecimalNumber, "1.2,3", "1.23")]
    [InlineData(NativeInputField.ContentType.EmailAddress, "a@b@c..d ね", "a@bc.d")]
    [InlineData(NativeInputField.ContentType.Alphanumeric, "a1-ねB", "a1B")]
    [InlineData(NativeInputField.ContentType.Standard, "a\nb\tc", "abc")]
    public void A_field_takes_only_what_it_is_for(NativeInputField.ContentType type, string typed, string accepted)
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.contentType = type);
        field.text = typed;

        Assert.Equal(accepted, field.text);
    }

    /// <summary>
    /// A limit of 3 keeps the first two line breaks and drops the others, a limit of 1 keeps none,
    /// and 0 means no limit.
    /// </summary>
    [Theory]
    [InlineData(3, "a\nb\nc\nd\n", "a\nb\ncd")]
    [InlineData(1, "a\nb", "ab")]
    [InlineData(0, "a\nb\nc\nd", "a\nb\nc\nd")]
    public void Lines_beyond_the_last_one_join_it(int limit, string typed, string accepted)
    {
        using var phone = Headless.Start();
        var field = NewField(field =>
        {
            field.lineType = NativeInputField.LineType.MultiLineNewline;
            field.lineLimit = limit;
        });
        field.text = typed;

        Assert.Equal(accepted, field.text);
    }

    [Fact]
    public void A_long_text_scrolls_to_its_caret()
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.lineType = NativeInputField.LineType.MultiLineNewline);
        phone.Step();
        phone.Tap("field");
        for (var i = 0; i < 12; i++)
        {
            phone.Type("ねこ");
            phone.Press("Enter");
        }
        var scroll = field.Node.Find("scroll")!.Get<ScrollView>()!;
        Assert.Equal(0, scroll.Normalized.Y, 0.01f);

        var height = scroll.Content.Rect.Height;
        phone.Compose(new('あ', 60), 60);
        Assert.True(scroll.Content.Rect.Height > height);
        Assert.Equal(0, scroll.Normalized.Y, 0.01f);
        phone.Compose("");
        Assert.Equal(height, scroll.Content.Rect.Height);

        // The text is now exactly full, so nothing of the next composition can be kept, and the
        // height it added must go again when the press ends it.
        field.characterLimit = field.text.Length;
        phone.Compose(new('あ', 60), 60);
        phone.Tap(new System.Numerics.Vector2(5, 5));
        Assert.Equal((height, 0), (scroll.Content.Rect.Height, scroll.Normalized.Y));
        phone.Tap("field");
        phone.Press("Ctrl+End");

        // One line up is still in view, so the text must not scroll for it.
        phone.Press("Up");
        Assert.Equal(0, scroll.Normalized.Y, 0.01f);
        phone.Press("Ctrl+Shift+Home");
        Assert.Equal(1, scroll.Normalized.Y, 0.01f);
    }

    [Theory]
    [InlineData("Ctrl+Home", 1)]
    [InlineData("Ctrl+End", -1)]
    public void Selecting_to_the_end_of_the_outermost_line_in_view_does_not_run_on(string key, int side)
    {
        using var phone = Headless.Start();
        var field = NewField(field => field.lineType = NativeInputField.LineType.MultiLineNewline);
        field.text = new('あ', 400);
        phone.Step();
        phone.Tap("field");
        phone.Press(key);
        // The field reaches 200 by 100 points from its middle, so the drag stays inside it and
        // ends just short of a corner: the lower right one when the top of the text is in view,
        // the upper left one when its end is.
        phone.Drag(At(170, 85), At(199, 99));
        Assert.Equal(1, field.selectionFocusPosition - field.selectionAnchorPosition);

        System.Numerics.Vector2 At(float x, float y) => field.Box.ToWorld(new(side * x, -side * y, 0)).Flat();
    }

    /// <summary>
    /// The text component has to be there before the settings run, as some of them set the text.
    /// The events are hooked up only afterwards, so heard holds nothing that the settings caused.
    /// </summary>
    NativeInputField NewField(Action<NativeInputField> settings)
    {
        var field = TestLayer.Open().Place<NativeInputField>("field", 400, 200, field =>
        {
            field.Node.Add<Image>();
            field.textComponent = new Box("text", field.Node) { AnchorMin = default, AnchorMax = new(1) }.Add<NativeText>();
            settings(field);
        });
        field.onSelected.Subscribe(on => heard.Add($"select {on}"));
        field.onValueChanged.Subscribe(heard.Add);
        field.onChangedCharacter.Subscribe(count => heard.Add($"{count.Length}/{count.Limit}"));
        field.onEndEdit.Subscribe(text => heard.Add("end " + text));
        return field;
    }
}
