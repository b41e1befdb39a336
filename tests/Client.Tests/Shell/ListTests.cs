/*
 * Checks how the enums of screens, scenes and layers map to resource paths, names and orders, and
 * how a name leads back to its enum value.
 */
namespace Client.Tests.Shell;

using Corvel;
using Varnel.Ostrel;

public sealed class ListTests
{
    [Fact]
    public void Screens_and_scenes_lead_to_their_assets()
    {
        Assert.Equal(
            ["", "UI/System/PopupLayer", "UI/Lootbox/CurtainLayer", "Debug/UI/DebugTopLayer", "UI/Pot/Visit/FirstLikePopupLayer"],
            new[] { SubLayerType.None, SubLayerType.Popup, SubLayerType.Curtain, SubLayerType.DebugTop, SubLayerType.FirstLikePopupLayer }
                .Select(type => type.ToResourcePath()));
        // The numbers are written out so that a new entry which shifts the later ones is noticed.
        Assert.Equal(
            (18, 20, 308, 315),
            ((int)SubLayerType.GlobalHeader, (int)SubLayerType.Toast, (int)SubLayerType.ShopPremiumWaitConfirmLayer,
                (int)SubLayerType.DebugGachaEffectViewer));
        Assert.Distinct(EnumExtension.ToEnumerable<SubLayerType>(type => type != SubLayerType.None).Select(type => type.ToResourcePath()));

        Assert.Equal("PotScene", SceneType.Pot.ToJpnName());
        Assert.True(SceneTypeExtention.TryGetKey("PotScene", out var scene) && scene == SceneType.Pot);
        // The search heeds upper and lower case, and a miss sets the out value to Unknown.
        Assert.False(SceneTypeExtention.TryGetKey("potscene", out scene) || scene != SceneType.Unknown);
        Assert.Throws<KeyNotFoundException>(() => SceneType.Unknown.ToJpnName());
        Assert.All(Enum.GetValues<LayerType>(), layer => Assert.Equal((int)layer, layer.ToOrder()));
    }

    enum Sound
    {
        /// <summary>
        /// Declared first but with the higher value, so a search in the order of the values would
        /// find Early (1) and fail.
        /// </summary>
        [Japanease("tap")] Late = 9,
        [Japanease("tap")] Early = 1,
    }

    [Fact]
    public void Of_equal_values_the_first_declared_is_found()
    {
        Assert.True(new AttributeCache<Sound, string>().TryGetKey("tap", out var sound));
        Assert.Equal(Sound.Late, sound);
    }
}
