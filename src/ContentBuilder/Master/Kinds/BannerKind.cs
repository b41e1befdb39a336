using Varnel.Ostrel.Proto.ActiveMenu;

namespace ContentBuilder.Master.Kinds;

/// <summary>The banners of the home hub, in the order of their names.</summary>
sealed class BannerKind() : ContentKind<ActiveMenuList>("banners/*/banner.json");
