namespace Varnel.Ostrel.Dressup;

/// <summary>What both editors say while a group of outfits or rooms is edited.</summary>
public static class CoordGroupTexts
{
    public const string NameUnsaved = "編集したコーデグループの名前が保存されていません\nこのまま戻ると編集内容が破棄されます";
    public const string NameSaved = "コーデグループの名前を変更しました";
    public const string MembersUnsaved = "選択したコーデがあります\nこのまま戻ると編集内容は\n破棄されます";
    public const string MembersSaved = "登録するコーデを編集しました";
    public const string Discard = "破棄する", KeepEditing = "編集を続ける";
}
