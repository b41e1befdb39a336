namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Server.World;

/// <summary>Exists once the neighbours' first pages have been written.</summary>
sealed class NotesPlanted : Document;
