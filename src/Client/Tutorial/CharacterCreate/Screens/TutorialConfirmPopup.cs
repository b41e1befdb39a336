namespace Varnel.Ostrel.CharacterCreate;

/// <summary>Asks whether to keep the looks, the avatars' names or the player's name. Whoever opens it closes it.</summary>
[Screen(SubLayerType.TutorialConfirm, LayerType.Front, LayerStyle.Page)]
public sealed class TutorialConfirmPopup : AbstractSubLayer
{
    [FromTemplate] Texts preset, pelorin, user;
    [FromTemplate] Node pelorinNameBox = null!, characterCreateRoot = null!;
    [FromTemplate] Label confirmText = null!, confirmSubText = null!;
    [FromTemplate] Q7Button yesButton = null!, noButton = null!;

    bool? answer;

    public override bool IgnoreBack => true;

    /// <summary>Only the first answer counts. It can be given again, after a save that has failed.</summary>
    public Observable<bool> SelectObservable => yesButton.Clicked.Select(_ => true).Merge(noButton.Clicked.Select(_ => false))
        .Where(yes => (answer ??= yes) == yes);

    /// <param name="onSelectIndex">Gets the avatar that the player wants to adjust.</param>
    public void SetupPreset(Action<int> onSelectIndex)
    {
        SetMessage(preset);
        characterCreateRoot.Active = true;
        foreach (var (index, name) in ((string[])["left_btn", "right_btn"]).Index())
            characterCreateRoot.Find(name)!.Get<Q7Button>()!.Clicked.Subscribe(_ => onSelectIndex(index)).AddTo(this);
    }

    public void SetupForPelorin(string nameA, string nameB)
    {
        SetMessage(pelorin);
        pelorinNameBox.Active = true;
        pelorinNameBox.Search("name_1")!.Get<Label>()!.Text = nameA;
        pelorinNameBox.Search("name_2")!.Get<Label>()!.Text = nameB;
    }

    public void SetupForUser() => SetMessage(user);

    void SetMessage(Texts texts)
    {
        confirmText.Text = texts.Main;
        confirmSubText.Text = texts.Sub;
        yesButton.Node.Find("text")!.Get<Label>()!.Text = texts.Yes;
        noButton.Node.Find("text")!.Get<Label>()!.Text = texts.No;
    }

    struct Texts
    {
        [FromTemplate] public string Main { get; set; }
        [FromTemplate] public string Sub { get; set; }
        [FromTemplate] public string Yes { get; set; }
        [FromTemplate] public string No { get; set; }
    }
}
