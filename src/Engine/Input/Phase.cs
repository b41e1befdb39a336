/*
 * Tells how far a touch has come within the current frame.
 */
namespace Engine;

public enum Phase { Began, Moved, Still, Ended }
