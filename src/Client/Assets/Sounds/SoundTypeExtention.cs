namespace Varnel.Ostrel;

/// <summary>The keys by which sounds are played. Asking for one of a None is an error.</summary>
public static class SoundTypeExtention
{
    public static string ToName(this BgmType type) => Keys<BgmType>.All[type];
    public static string ToName(this EventBgmType type) => Keys<EventBgmType>.All[type];
    public static string ToName(this SeType type) => Keys<SeType>.All[type];
    public static string ToName(this UISeType type) => Keys<UISeType>.All[type];
    public static string ToName(this VoiceType type) => Keys<VoiceType>.All[type];
    public static string ToName(this JingleType type) => Keys<JingleType>.All[type];

    static class Keys<T> where T : struct, Enum
    {
        public static readonly AttributeCache<T, string> All = new();
    }
}
