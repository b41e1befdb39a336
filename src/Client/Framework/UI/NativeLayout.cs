/*
 * Turns a box's place into JSON with whole-number coordinates, and tells through Moved when a
 * place has changed enough to matter. The caller owns the state that Moved compares with; param is
 * reused, and each call overwrites all of it.
 */
namespace Corvel.UI;

/// <summary>Writes where a text or a rectangle stands on the screen.</summary>
public sealed class NativeLayout
{
    /// <summary>
    /// Compared with squared distances, so it stands for about 0.00001 units.
    /// </summary>
    const float Same = 1e-10f;

    readonly AndroidLayoutParam param = new();

    public string GetLayoutJson(int type, int id, int parentId, Box target, bool fit)
    {
        var rect = NativeTextService.GetNativeRect(target, camera: null);
        param.id = id;
        param.parentId = parentId;
        param.type = type;
        param.fit = fit;
        param.x = (int)MathF.Round(rect.X);
        param.y = (int)MathF.Round(rect.Y);
        param.w = (int)MathF.Round(rect.Width);
        param.h = (int)MathF.Round(rect.Height);
        return Json.Write(param);
    }

    /// <summary>Remembers place and size. True while they change, and once more after that.</summary>
    internal static bool Moved(Vector3 position, Vector2 size, ref Vector3 oldPosition, ref Vector2 oldSize, ref bool tolerance)
    {
        if (Vector3.DistanceSquared(position, oldPosition) < Same && Vector2.DistanceSquared(size, oldSize) < Same)
        {
            // The remembered values stay as they are here, so slow drift adds up until it counts.
            // After a move, the first call at rest returns true and the next false.
            var last = tolerance;
            tolerance = false;
            return last;
        }
        oldPosition = position;
        oldSize = size;
        tolerance = true;
        return true;
    }

    public sealed class AndroidLayoutParam
    {
        public int id;
        public int parentId;
        public int type;
        public bool fit;
        public int x;
        public int y;
        public int w;
        public int h;
    }
}
