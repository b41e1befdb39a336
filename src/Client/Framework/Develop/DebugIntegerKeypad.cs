/*
 * Makes the keypad produce whole numbers, with the point key disabled.
 */
namespace Corvel.Develop;

public sealed class DebugIntegerKeypad : DebugKeypad<long>
{
    protected override bool HasPoint => false;
}
