namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>Rewards not yet shown to the player, as stored on this device.</summary>
[Serializable]
public sealed class UserLoginBonusParam
{
    public List<UserLoginSaveData> savedValues = [];

    [Serializable]
    public sealed class UserLoginSaveData
    {
        public string logboId = "";
        public List<string> cellItemId = [];

        public UserLoginSaveData() { }

        public UserLoginSaveData(LogboInfoV2 board)
        {
            logboId = board.MstLogboId;
            cellItemId = [.. board.CellItemId];
        }
    }
}
