/*
 * Tells pages from comments, which share the record type PeloraNoteData.
 */
namespace Varnel.Ostrel.Noteboard;

public enum PeloraNoteDataType { Note, Comment }
