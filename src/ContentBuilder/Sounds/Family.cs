namespace ContentBuilder.Sounds;

/// <summary>Sounds of one kind are equally loud: music as a whole, all others in their loudest fifth of a second.</summary>
static class Family
{
    /// <summary>The name of the music in an item's folder.</summary>
    public const string OfItem = "sound";

    static readonly (string Start, double Loud)[] Levels =
    [
        ("bgm_", -25), (OfItem, -25), ("jingle_", -15), ("voice_", -17), ("se_step_", -34),
        ("se_tap", -23), ("se_closet_move", -23), ("se_header_particle", -25), ("se_lottery_result", -25),
        ("se_watering", -22), ("se_fruit_", -22), ("se_shower", -22), ("se_toilet_", -22), ("se_hungry", -22),
        ("se_dressup", -22), ("se_face_custom", -22), ("se_photo_booth_shutter", -22), ("se_", -19),
    ];

    public static bool IsMusic(string key) => key.StartsWith("bgm_") || key.StartsWith(OfItem);

    public static double Loud(string key) => Levels.FirstOrDefault(level => key.StartsWith(level.Start), ("", -19)).Loud;
}
