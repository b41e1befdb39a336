/*
 * Registers the dress-up confirmation as the layout editor's own popup, without changing its
 * behaviour.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

[Screen(SubLayerType.PotLayoutConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class PotLayoutConfirmPopup : DressupConfirmPopup;
