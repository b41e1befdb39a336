namespace ContentBuilder.Master;

/// <summary>A source file, whatever its message.</summary>
interface IFaultPlace
{
    /// <summary>A fault at the first line that names the word, else at the first of all.</summary>
    ContentException Fault(string word, string fault);
}
