namespace Varnel.Ostrel.Net;

using System.Reflection;

/// <summary>The place of one call in the queue. Its call site is the method that starts it.</summary>
sealed class Request(MethodInfo site)
{
    public MethodInfo Site => site;
    public bool Cancelled { get; set; }
}
