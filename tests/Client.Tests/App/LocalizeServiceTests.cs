/*
 * Follows one LocalizeService from before its table is loaded through a switch to a locale without
 * one and back.
 */
namespace Client.Tests.App;

using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;

public sealed class LocalizeServiceTests
{
    [Fact]
    public void Texts_are_filled_by_place_or_name_and_outlast_a_locale_without_a_table()
    {
        using var phone = Headless.Start();
        var locale = new ReactiveProperty<string>("ja");
        using var texts = new LocalizeService(locale);
        List<string> changes = [];
        texts.ChangeLocaleObservable.Subscribe(changes.Add);
        // Before loading, a lookup gives null and doesn't throw.
        Assert.Null(texts.GetString("close"));

        phone.Finish(texts.LoadLocalizedTable());
        locale.Value = "xx";
        phone.Run(0.1);

        // The locale is "xx" here, so these texts come from the table loaded for "ja".
        Assert.Equal("りんごを3個 手に入れました", texts.GetString("received", "りんご", 3));
        Assert.Equal("こむぎさん、こんにちは", texts.GetStringWithParam("greeting", new Dictionary<string, object> { ["name"] = "こむぎ" }));
        // One argument too few gives null, not a half-filled text.
        Assert.Null(texts.GetString("received", "りんご"));
        Assert.Null(texts.GetString("unknown"));

        locale.Value = "ja";
        phone.Run(0.1);
        // The switch to "xx" is never told.
        Assert.Equal(["ja"], changes);
    }
}
