namespace Engine;
static class FlickGesture { public const double Seconds = 0.25; public const float Least = 60; }
