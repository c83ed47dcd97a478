// A player without a window, for the checks that need their own process: to kill it, to time it cold, or to change its language.

using TamberLib.Simulated;

return args switch
{
    [PlayerProcess.PlayUntilKilled, var folder] => SavingPlayer.PlayUntilKilled(folder),
    [PlayerProcess.TimeCommands, var folder] => RichPlayer.TimeCommands(folder),
    [PlayerProcess.Replay, var file, var culture] => ForeignBackend.Replay(file, culture),
    _ => throw new ArgumentException("This program is started by ./test and ./bench."),
};
