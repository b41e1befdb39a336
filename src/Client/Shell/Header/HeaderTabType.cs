/*
 * Tells a callback which tab of the header it is about, as when the Vozi tab reports its buy
 * button.
 */
namespace Varnel.Ostrel;

public enum HeaderTabType { Exp, Stamina, Zorido, Vozi, Event, EventExp }
