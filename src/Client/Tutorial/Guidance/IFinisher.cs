namespace Varnel.Ostrel.Tutorial;

/// <summary>A guide that starts when its stream is subscribed to.</summary>
public interface IFinisher
{
    /// <summary>Emits once at the guide's end: true if its flag is to be marked as seen.</summary>
    Observable<bool> FinishObservable { get; }
}
