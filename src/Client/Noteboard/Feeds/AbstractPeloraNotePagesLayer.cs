/*
 * Gives the page screens their common parts, a list of pages and a filter bar, both taken from the
 * template. Outside callers reach them through the interfaces, while derived screens use the
 * concrete layouts to set padding and to call Setup.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A screen with a filter bar and a list of pages.</summary>
public abstract class AbstractPeloraNotePagesLayer : AbstractSubLayer, IPeloraNoteLayer
{
    [FromTemplate] PeloraNotePageListLayout pageListLayout = null!;
    [FromTemplate] PeloraNoteFilterLayout filter = null!;

    public IPeloraNoteList NoteList => pageListLayout;
    public IPeloraNoteFilter Filter => filter;
    public virtual bool IsIntersection => false;

    protected PeloraNotePageListLayout PageList => pageListLayout;
    protected PeloraNoteFilterLayout FilterBar => filter;

    public abstract List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData);
}
