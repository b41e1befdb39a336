namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;

/// <summary>What the home hub lends to a guide.</summary>
public sealed record HubControls(PotOperator Room, PotMainFooter Footer, PotHeader Header, PotHideUIMenu HideButton);
