/*
 * How an edit stands; a new Keyboard starts at Visible, the zero value.
 */
namespace Engine;

public enum KeyboardStatus { Visible, Done, Canceled, LostFocus }
