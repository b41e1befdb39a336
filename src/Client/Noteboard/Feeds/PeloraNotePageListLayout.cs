/*
 * Lists pages and adds a signal for their copy buttons, raised by PeloraNotePageLayout and exposed
 * by the page selector.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A list of pages.</summary>
public sealed class PeloraNotePageListLayout : AbstractPeloraNoteListLayout
{
    public override PeloraNoteDataType DataType => PeloraNoteDataType.Note;

    public Signal<PeloraNoteData> SelectCopySubject { get; } = new();
}
