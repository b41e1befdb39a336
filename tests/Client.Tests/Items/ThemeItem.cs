/*
 * Carries an id alone, which is enough for the layout test.
 */
namespace Client.Tests.Items;

using Varnel.Ostrel.Items;

public sealed record ThemeItem(string Id) : IDisplayItem;
