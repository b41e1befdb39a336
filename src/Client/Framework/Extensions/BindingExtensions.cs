namespace Varnel.Ostrel;

/// <summary>Lets widgets, nodes and properties follow streams.</summary>
public static class BindingExtensions
{
    /// <summary>Ends with the button. Without one there is nothing to follow.</summary>
    public static IDisposable SubscribeToInteractable(this Observable<bool> observable, Button? button) =>
        button == null ? Disposable.Empty : observable.Subscribe(on => button.Interactable = on).AddTo(button);

    /// <summary>Ends with the node. Without one there is nothing to follow.</summary>
    public static IDisposable SubscribeToActive(this Observable<bool> observable, Node? node) =>
        node == null ? Disposable.Empty : observable.Subscribe(on => node.Active = on).AddTo(node);

    public static IDisposable SubscribeToReactiveProperty<T>(this Observable<T> observable, ReactiveProperty<T> property) =>
        observable.Subscribe(value => property.Value = value);
}
