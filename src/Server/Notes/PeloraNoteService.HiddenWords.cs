/*
 * Lets the acting player list, add, delete and replace their hidden words. The three changes run
 * through ChangeWords, which hands them the editable list and answers with the resulting setting.
 * NewWord checks a word before it enters the list, so the list holds no doubles.
 */
namespace Varnel.Ostrel.Server.Notes;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.World;

/// <summary>The player's hidden words.</summary>
partial class PeloraNoteService
{
    public override Task<NgWordSettingReply> GetNgWordSetting(Empty request, ServerCallContext context) => world.Run(context, SettingOf);

    public override Task<NgWordUpdateReply> AddNgWord(NgWordParam request, ServerCallContext context) =>
        ChangeWords(context, (call, words) =>
        {
            words.Add(NewWord(call, words, request.NgWord));
            // Counted with the new word included: with a limit of 5 the fifth passes and the sixth
            // is refused. A double is refused before this, even if the list is full.
            if (words.Count > call.Rules.Of<NoteRules>().MostHiddenWords) throw new Refusal("これ以上登録できません。", "PeloraNoteNgWordTooMany");
        });

    /// <summary>
    /// Removing a word that isn't there changes nothing and still succeeds, so a repeated request
    /// does no harm.
    /// </summary>
    public override Task<NgWordUpdateReply> DeleteNgWord(NgWordParam request, ServerCallContext context) =>
        ChangeWords(context, (_, words) => words.Remove(request.NgWord));

    public override Task<NgWordUpdateReply> UpdateNgWord(NgWordUpdateParam request, ServerCallContext context) =>
        ChangeWords(context, (call, words) =>
        {
            // After a lost reply the change has been made already.
            var place = words.IndexOf(request.TargetNgWord);
            // The new word takes the old one's place. With a and b, changing a to c gives c and b;
            // the same request again finds no a but a c, and succeeds without a change.
            if (place >= 0) words[place] = NewWord(call, words, request.NewNgWord);
            else if (!words.Contains(request.NewNgWord)) throw new Refusal("このワードは登録されていません。");
        });

    Task<NgWordUpdateReply> ChangeWords(ServerCallContext context, Action<Call, List<string>> change) => world.Run(context, call =>
    {
        // The change comes first, so that the setting in the reply already shows it.
        change(call, call.Edit<HiddenWords>(call.Me).Words);
        return new NgWordUpdateReply { Setting = SettingOf(call) };
    });

    /// <summary>
    /// Doubles are found by exact comparison, so words that differ in case are two words. Checked
    /// refuses blank and overlong ones.
    /// </summary>
    static string NewWord(Call call, List<string> words, string word) => words.Contains(word)
        ? throw new Refusal("このワードはすでに登録されています。", "PeloraNoteNgWordAlreadyRegistered")
        : NoteText.Checked(word, call.Rules.Of<NoteRules>().LongestHiddenWord, "ワード");

    static NgWordSettingReply SettingOf(Call call) => new()
    {
        MaxNgWordLength = call.Rules.Of<NoteRules>().LongestHiddenWord,
        MaxNumberOfNgWords = call.Rules.Of<NoteRules>().MostHiddenWords,
        NgWordList = { call.Get<HiddenWords>(call.Me).Words },
    };
}
