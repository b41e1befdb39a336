/*
 * Tells PageBody.Add which boxes a parsed line of a page needs.
 */
namespace Engine;

enum PageKind { Text, Heading, Subheading, Item, Picture, Link, Rule }
