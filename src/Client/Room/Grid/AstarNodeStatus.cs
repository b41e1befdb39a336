/*
 * Marks a cell for the path search; CellMap.FindPath sets None first.
 */
namespace Varnel.Ostrel.Room;

public enum AstarNodeStatus { None, Open, Close }
