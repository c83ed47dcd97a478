/*
 * Wraps a battle's result in a command that can be serialised and passes it to Send; the command's
 * Run hands the result to the module it is given.
 */
using MessagePack;
using TamberLib.Battles;

namespace TamberLib.Commands;

public static partial class SharedLogicCommand
{
    public static class BattleHistoryModule
    {
        [SharedCommand]
        public static void AddBattleHistory(BattleResultFullInfo info) => Send(new BattleHistoryModule_AddBattleHistory(info));
    }
}

[MessagePackObject]
public sealed record BattleHistoryModule_AddBattleHistory([property: Key(1)] BattleResultFullInfo info) : ICommand<BattleHistoryModule>
{
    public void Run(BattleHistoryModule module) => module.AddBattleHistory(info);
}
