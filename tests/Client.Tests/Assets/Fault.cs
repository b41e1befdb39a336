/*
 * Tells BundleHost how to answer; None, the default, is the ordinary answer.
 */
namespace Client.Tests.Assets;

public enum Fault { None, Refused, Busy, Cut, CutUnnoticed, Damaged, HangUp }
