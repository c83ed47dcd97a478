using TamberLib.Progress.Battles;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class BattleHistoryModule
    {
        [SharedCommand]
        public static void AddBattleHistory(BattleResultFullInfo info) => Send(new BattleHistoryModule_AddBattleHistory(info));
    }

    public static class BattleRewardModule
    {
        [SharedCommand]
        public static List<RewardDef> CalculateBattleReward(BattleResultDescriptor battleResult) =>
            Send(new BattleRewardModule_CalculateBattleReward(battleResult), whenRefused: []);
    }
}

[MessagePackObject]
public sealed record BattleHistoryModule_AddBattleHistory([property: Key(1)] BattleResultFullInfo info) : ICommand<BattleHistoryModule>
{
    public void Run(BattleHistoryModule module) => module.AddBattleHistory(info);
}

[MessagePackObject]
public sealed record BattleRewardModule_CalculateBattleReward([property: Key(1)] BattleResultDescriptor battleResult)
    : ICommand<BattleRewardModule, List<RewardDef>>
{
    public List<RewardDef> Run(BattleRewardModule module) => module.CalculateBattleReward(battleResult);
}
