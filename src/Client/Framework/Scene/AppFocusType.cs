/*
 * SceneHandler hands one of these to its scenes' focus hooks.
 */
namespace Corvel.Scene;

public enum AppFocusType { Focus, FocusImmediately, Unfocus }
