namespace Engine;

using System.Xml;

/// <summary>An error in an XML asset, reported as "file:line: what".</summary>
public sealed class TemplateException(string file, int line, string fault) : Exception($"{file}:{line}: {fault}")
{
    internal TemplateException(string file, IXmlLineInfo at, string fault) : this(file, at.LineNumber, fault) { }
}
