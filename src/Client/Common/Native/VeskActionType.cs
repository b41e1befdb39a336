/*
 * Names the actions that VeskService.actionPlayed looks up in its table, where None has no entry.
 */
namespace Varnel.Ostrel;

public enum VeskActionType { None, TutorialClear, WateringDaily, DressupDaily, PotLayoutDaily }
