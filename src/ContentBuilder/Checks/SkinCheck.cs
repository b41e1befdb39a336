using ContentBuilder.Master;
using ContentBuilder.Sounds;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Checks;

/// <summary>What a skin names must be there: a missing asset would send every player back to the title for as long as it runs.</summary>
static class SkinCheck
{
    public static IEnumerable<ContentException> Faults(MessageFile<EventSkinSetting> file, string content)
    {
        var skin = file.Message;
        if (skin.EndTime <= skin.StartTime) yield return file.Fault("end_time", $"{file.Owner} ends before it begins");

        string[] templates = [skin.TitleImage, skin.FooterImage, skin.MainMenuImage, .. skin.Watering.Select(effect => effect.Path)];
        foreach (var path in templates.Where(path => path != "" && !File.Exists(Path.Combine(content, path + ".xml"))))
            yield return file.Fault(path, $"there is no template '{path}'");

        if (skin.PotBgm != "" && SoundFolder.Find(Path.Combine(content, "sounds")).All(sound => sound.Key != skin.PotBgm))
            yield return file.Fault("pot_bgm", $"there is no sound '{skin.PotBgm}'");
    }
}
