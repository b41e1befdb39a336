namespace Client.Tests.Shell;

using System.Reflection;
using Varnel.Ostrel;

/// <summary>The application's services, as far as scenes without content need them.</summary>
public class Services : DispatchProxy
{
    readonly TemporaryData temporaryData = new();

    protected override object? Invoke(MethodInfo? method, object?[]? args) =>
        method!.Name == "get_TemporaryData" ? temporaryData : throw new NotSupportedException(method.Name);
}
