/*
 * Makes the keypad produce doubles, with the point key enabled.
 */
namespace Corvel.Develop;

public sealed class DebugFloatKeypad : DebugKeypad<double>
{
    protected override bool HasPoint => true;
}
