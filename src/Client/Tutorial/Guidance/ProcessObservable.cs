namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// Runs steps of narration one after another, each with its tip picture. The stream emits once, when the last step has been read.
/// Unsubscribing leaves the present step on screen, and no further one follows.
/// </summary>
public class ProcessObservable(LayerHandler layer, bool raised = false)
{
    readonly MessageCreator messageCreator = new(layer, raised);
    readonly TipsCreator tipsCreator = new(layer);

    public Observable<Unit> Create(string[]? messages) => messages == null ? Observable.ReturnUnit() : CreateStep(new Param(messages));

    public Observable<Unit> Create(Param[] messageParams) => Chain(messageParams, CreateStep);

    public Observable<Unit> Create(UrlParam[] messageParams) => Chain(messageParams, CreateStep);

    public Observable<Unit> CreateStep(Param step) => Callbacks.ToObservable(done =>
    {
        tipsCreator.Create(step.Tips);
        Narrate(step.Messages, done);
    });

    /// <summary>A step without text ends when the player taps its picture away.</summary>
    public Observable<Unit> CreateStep(UrlParam step) => Callbacks.ToObservable(done =>
    {
        var hasText = step.Messages is not ([] or [null or ""]);
        tipsCreator.Create(step.Url, hasText ? null : done);
        if (hasText) Narrate(step.Messages, done);
    });

    static Observable<Unit> Chain<T>(T[] steps, Func<T, Observable<Unit>> create) => steps is [var first, .. var rest]
        ? rest.Aggregate(create(first), (before, step) => before.SelectMany(_ => create(step)))
        : Observable.ReturnUnit();

    void Narrate(string[] messages, Action done) => messageCreator.Create(messages, () =>
    {
        tipsCreator.Close();
        done();
    });

    /// <param name="Messages">One for each page.</param>
    public readonly record struct Param(string[] Messages, TutorialTipsType Tips = TutorialTipsType.Unknown);

    /// <param name="Url">The picture's address; empty for none.</param>
    public readonly record struct UrlParam(string[] Messages, string Url);
}
