namespace Varnel.Ostrel.Server.Memories;

/// <param name="Hours">When the avatars take a photo by themselves each day, in Japan.</param>
/// <param name="StoryHours">How long a story can be saved.</param>
/// <param name="MostStories">At one time.</param>
/// <param name="MostFans">Neighbours who react to a player's photo.</param>
/// <param name="FanMinutes">The last of them comes within this time, the first within seconds.</param>
public sealed record PhotoRules(int[] Hours, int StoryHours, int MostStories, int LongestTag, int PickedTags, int MostFans, int FanMinutes);
