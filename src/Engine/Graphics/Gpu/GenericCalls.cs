namespace Engine;

using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;

/// <summary>
/// Finds the generic code that a method calls for value types, such as a list of its own structs. Such code is compiled anew for each
/// of them.
/// </summary>
static class GenericCalls
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    static readonly Dictionary<int, OperandType> operands = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => (int)(ushort)code.Value, code => code.OperandType);

    public static IEnumerable<MethodBase> Of(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var ofType = method.DeclaringType?.GetGenericArguments();
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < code.Length;)
        {
            var value = code[at++] is var first and not 0xFE ? first : 0xFE00 | code[at++];
            var operand = operands[value];
            if (operand == OperandType.InlineMethod)
            {
                var called = method.Module.ResolveMethod(BinaryPrimitives.ReadInt32LittleEndian(code.AsSpan(at)), ofType, ofMethod);
                if (called != null && NeedsCompiling(called))
                {
                    yield return called;
                    // Iterators and asynchronous methods are stepped through by an interface, which doesn't tell whose method it calls.
                    if (called.IsConstructor && called.DeclaringType!.GetMethod("MoveNext", Own, []) is { } step) yield return step;
                }
            }
            at += operand == OperandType.InlineSwitch ? 4 + 4 * BinaryPrimitives.ReadInt32LittleEndian(code.AsSpan(at)) : SizeOf(operand);
        }
    }

    public static Type[] ArgumentsOf(MethodBase method) =>
        [.. method.DeclaringType?.GetGenericArguments() ?? [], .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    /// <summary>All reference types share code, and that of vectors lies behind checks for the processor.</summary>
    static bool NeedsCompiling(MethodBase method) =>
        ArgumentsOf(method).Any(argument => argument.IsValueType) && method.DeclaringType?.Namespace is not "System.Runtime.Intrinsics";

    static int SizeOf(OperandType operand) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        _ => 4,
    };
}
