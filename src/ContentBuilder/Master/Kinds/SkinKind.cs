using ContentBuilder.Sounds;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>What a skin names must be there: a missing asset would send every player back to the title for as long as it runs.</summary>
sealed class SkinKind() : ContentKind<EventSkinSetting>("skins/*/skin.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<EventSkinSetting> file, Sources sources)
    {
        var skin = file.Message;
        if (!file.Tells("schedule")) yield return file.Fault("schedule", $"{file.Name} has no schedule");

        string[] templates = [skin.TitleImage, skin.FooterImage, skin.MainMenuImage, .. skin.Watering.Select(effect => effect.Path)];
        foreach (var path in templates.Where(path => path != "" && !sources.Has(path + ".xml")))
            yield return file.Fault(path, $"there is no template '{path}'");

        if (skin.PotBgm != "" && SoundFolder.Find(Path.Combine(sources.Folder, "sounds")).All(sound => sound.Key != skin.PotBgm))
            yield return file.Fault("pot_bgm", $"there is no sound '{skin.PotBgm}'");
    }
}
