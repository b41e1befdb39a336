namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

// Words in passing, until their last caller explains at once.
partial class TutorialService
{
    public bool ComesAgain(TutorialFlag flag, TutorialHint hint) => false;
}
