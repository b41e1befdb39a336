/*
 * Names how sharing ended; a default value reads as Unknown.
 */
namespace Engine;

public enum ShareResult { Unknown, Shared, NotShared }
