namespace TamberLib.Remote.ServerShared;

public static class AbTesting
{
    public static bool IsInExperimentGroup(byte[] playerId) => playerId[0] % 2 == 0;

    public static bool IsInExperimentGroup(Guid playerId) => IsInExperimentGroup(playerId.ToByteArray());
}
