/*
 * Runs the HeaderLayerService on a headless phone, with an account and a wallet but without the
 * rest of the game. The toast tests add texts and look at which of them are on the screen after a
 * given time. The header tests change the two models, which the service was given when it was
 * made, and look at what the header shows. Screens and service are made on first use and shared
 * within one test.
 */
namespace Client.Tests.Shell;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;

public sealed class HeaderTests : IDisposable
{
    Screens Screens => field ??= new();
    readonly UserAccountModel account = new(null!, null!);
    readonly UserWalletModel wallet = new(null!);

    HeaderLayerService Service => field ??= new(Screens.Layers, account, wallet, new(), itemMaster: null!);
    Headless Phone => Screens.Phone;

    public void Dispose() => Screens.Dispose();

    [Fact]
    public void Toasts_come_one_after_another_and_newer_ones_take_the_place_of_their_like()
    {
        Service.AddToast("first", ToastTag.TextCopy);
        Service.AddToast("wish", ToastTag.WishList);  // while the first one's screen is being made
        Assert.Equal("first", Shown(0.5));
        Service.AddToast("other");
        // This drops the waiting "wish" but queues up at the end, which is why "other" comes
        // before it below.
        Service.AddToast("newer wish", ToastTag.WishList);
        Assert.Equal("first", Shown(0.5));
        Assert.Equal("other", Shown(1.5));
        // The tap lands on "other" near the upper edge and closes it early, so the next toast
        // follows within 0.6 s.
        Phone.Tap(new Vector2(375, Screen.Height - 90));
        Assert.Equal("newer wish", Shown(0.6));

        // The toast on screen has the same tag, so it is replaced at once instead of being waited
        // for.
        Service.AddToast("newest wish", ToastTag.WishList);
        Assert.Equal("newest wish", Shown(0.1));
        // A scene load clears the toast on screen and drops those added meanwhile: "lost" does not
        // turn up after the load either.
        Service.LoadingScene(true);
        Service.AddToast("lost");
        Assert.Equal("", Shown(0.1));
        Service.LoadingScene(false);
        Service.AddToast(ToastType.Check, "after the load");
        Assert.Equal("after the load", Shown(0.5));
        Assert.Equal("", Shown(3));
        Assert.Empty(Screens.Failures);
    }

    [Fact]
    public void A_tap_on_a_toast_closes_it_and_reaches_nothing_below()
    {
        // Fills the screen and counts each tap that gets through the toast.
        var below = new Box("below") { AnchorMin = default, AnchorMax = Vector2.One };
        below.Add<Canvas>();
        below.Add<Image>();
        var taps = 0;
        below.Add<Button>().Clicked.Subscribe(_ => taps++);

        Service.AddToast("first");
        Phone.Run(0.5);
        Phone.Tap("first");
        Assert.Equal("", Shown(0.4));
        Assert.Equal(0, taps);
    }

    /// <summary>
    /// Lets time pass and joins all known texts then on screen, so two toasts at once give "first,
    /// other" and fail, and none gives "". A text used in a new test must be added to the list, or
    /// it goes unseen.
    /// </summary>
    string Shown(double after)
    {
        Phone.Run(after);
        return string.Join(", ", new[] { "first", "wish", "other", "newer wish", "newest wish", "lost", "after the load" }
            .Where(text => Phone.Find(text) != null));
    }

    [Fact]
    public void The_header_comes_out_with_each_change_and_ends_at_the_newest_value()
    {
        account.UpdateLevel(new LevelInfo { Level = 3, Exp = 5, NeedExp = 10 }, null, 50);
        var header = Phone.Result(Service.GetHeaderAsync());
        header.SetTrailTarget(new Tree(), enable: true);
        Assert.Null(Phone.Find("voziTab"));

        // The particles of this gain are still on their way when the loss comes; the number must
        // end at 500 - 100 = 400 and not at the 500 they bring.
        wallet.AddCurrency(500, 0);
        Phone.Run(0.5);
        wallet.AddCurrency(-100, 0);  // is there before the particles of the gain
        Phone.Run(2);
        Assert.NotNull(Phone.Find("400"));
        Phone.Run(3.5);
        Assert.False(header.IsShown);

        // While held, the header stays away and the changes gather. Once released it shows their
        // sum, 400 + 10 + 10 = 420, and a level with NeedExp 0 as the highest.
        var gains = header.Hold();
        wallet.AddCurrency(10, 0);
        wallet.AddCurrency(10, 0);
        account.UpdateLevel(new LevelInfo { Level = 4, NeedExp = 0 }, new AddExpInfo { TotalExp = 5 }, 50);
        Phone.Run(0.5);
        Assert.False(header.IsShown);
        gains.Dispose();
        Phone.Run(3);
        Assert.NotNull(Phone.Find("420"));
        Assert.NotNull(Phone.Find("levelMax"));
    }

    [Fact]
    public void A_header_asked_for_while_the_last_one_closes_is_one_of_its_own()
    {
        var first = Phone.Result(Service.GetHeaderAsync());
        var contents = Phone.Result(Service.GetContentsHeaderAsync());
        Service.CloseHeader(force: false);
        // Both calls come while the old headers close. They must share one new header and not be
        // handed one that is about to go.
        var both = Phone.Result(Task.WhenAll(Service.GetHeaderAsync(), Service.GetHeaderAsync()));
        Phone.Run(0.1);
        Assert.Same(both[0], both[1]);
        Assert.True(first.Live() == null && contents.Live() == null && both[0].Live() != null);

        Service.ReleaseHeader(both[0], force: true);
        Phone.Run(0.1);
        Assert.False(Service.ExistsHeader);
    }

    [Fact]
    public void What_a_small_header_takes_back_waits_in_its_place_even_if_that_header_still_slides_in()
    {
        var header = Phone.Result(Service.GetContentsHeaderAsync());
        var howTo = Phone.Result(Screens.Layers.OpenAsync<HowToHeader>());
        foreach (var lend in new Action<Node>[] { content => header.AddContent(content), content => header.AddExtraContent(content) })
        {
            lend(howTo.Content);
            Phone.Run(0.5);
            // Measured while the content is lent and everything rests. The second round begins and
            // ends during the slide-in, and the content must not keep the offset it had then.
            var place = howTo.Content.WorldPosition;

            header.GiveBack(howTo);
            howTo.Transition(LayerTransitionType.TOP_IN);
            lend(howTo.Content);
            header.GiveBack(howTo);
            Phone.Run(0.5);
            Assert.Equal(place, howTo.Content.WorldPosition);
        }
    }

    sealed class Tree : ITrailTargetHolder
    {
        public Vector2 GetTargetPosition(Canvas canvas, TrailTag tag) => new(375, 700);
    }
}
