namespace Engine;
public sealed class Label : Drawable { public string Text { get; set; } = ""; internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha) { } }
