/*
 * Drives the settings menu of a whole running game through its phone: buttons are looked up by
 * name with Sight, tapped at their touch point, and the phone then runs on so that the reaction
 * can happen. The outcome is read from Device and Clipboard or from the nodes of the open layer.
 * Each test makes its own Play and disposes it at the end.
 */
namespace Client.Tests.Settings;

using Client.Tests.Framework;
using Corvel.UI;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Settings;

public sealed class SettingMenuTests
{
    [Fact]
    public void The_entries_that_leave_the_game_open_pages_that_exist()
    {
        using var game = new Play();
        using var browser = new HttpClient();
        var pages = new ExternalWebUrlDefine();
        pages.SetBase($"{game.Server.WebAddress}/pages");
        // The links have to lead to the game's own server before a button is tapped, because the
        // address opened below is really requested.
        ExternalUrl.Set(pages.GetSettings());
        game.Phone.Tap(Sight.Of("settingButton").First().TouchPoint()!.Value);
        game.Phone.Run(1);

        foreach (var (button, page) in new[] { ("faqButton", "faq"), ("contactButton", "contact"), ("reviewButton", "androidstore") })
        {
            game.Phone.Tap(Sight.Of(button).First().TouchPoint()!.Value);
            game.Phone.Run(1);

            Assert.Contains($"/{page}.txt", Device.OpenedUrl);
            using var reply = browser.Send(new(HttpMethod.Get, Device.OpenedUrl));
            Assert.True(reply.IsSuccessStatusCode, Device.OpenedUrl);
        }
    }

    [Fact]
    public void Without_a_browser_the_player_can_copy_the_address()
    {
        using var game = new Play();
        game.Phone.HasBrowser = false;
        var address = $"{game.Server.WebAddress}/pages/contact.txt?mycode=ABCDEFGH&version=1.0.0&cpu=Some_long_processor_name_8-Core&os_version=Linux";

        Device.OpenUrl(address);
        game.Phone.Run(1);
        Assert.Contains(game.Phone.Texts(), text => text.Contains(address));
        game.Phone.Tap(Sight.Of("okButton").First().TouchPoint()!.Value);
        game.Phone.Run(1);

        Assert.Equal(address, Clipboard.Text);
        Assert.Empty(Sight.Of("okButton"));
    }

    [Fact]
    public void A_reason_to_withdraw_has_up_to_a_thousand_characters_and_no_emoji()
    {
        // Blanks alone, the wide one included, are kept but cannot be sent. The limit is met from
        // both sides: full + "い" has 1001 characters, so the last is dropped and the warning
        // shows, while full[1..] + " " has 999 + 1 = 1000 and passes without one.
        var full = new string('あ', 1000);
        (string Typed, string Kept, bool CanSend, bool Warns)[] cases =
        [
            (" \u3000", " \u3000", false, false),
            (" あ ", " あ ", true, false),
            ("あ😊", "あ", true, false),
            (full + "い", full, true, true),
            (full[1..] + " ", full[1..] + " ", true, false),
        ];
        using var game = new Play();

        foreach (var (typed, kept, canSend, warns) in cases)
        {
            var layer = game.Phone.Result(game.App.LayerHandler.OpenAsync<WithdrawalInputReasonLayer>());
            game.Phone.Run(1);
            game.Phone.Tap(Sight.Of("inputReason").First().TouchPoint()!.Value);
            // Typed by rune, as the emoji takes two chars and would otherwise arrive in halves.
            foreach (var character in typed.EnumerateRunes()) game.Phone.Type($"{character}");
            game.Phone.Run(0.1);

            Assert.Equal(kept, layer.Node.Find("inputReason")!.Get<NativeInputField>()!.text);
            Assert.Equal(canSend, layer.Node.Find("sendButton")!.Get<Q7Button>()!.Interactable);
            Assert.Equal(warns, layer.Node.Find("inputWarning")!.Active);
            // Closed before the next case, so that First() finds the field of the new layer.
            layer.Close(force: true);
            game.Phone.Run(1);
        }
    }
}
