using Quill.Services;
using TamberLib.Progress.Battles;
using TamberLib.State.Commands;
using TamberLib.State.SaveSystem;
using Zeph.Online.Backend;

namespace Zeph.Online.Matchmaking;

/// <summary>
/// A battle that was paid when the player's ship was lost, but is recorded only when it ends. In case the game ends abruptly before that,
/// the record as it stands at the loss is kept beside the profile, and the next start enters it.
/// </summary>
public sealed class UnrecordedBattle : ILoadableService
{
    const string Key = "UnrecordedBattle";
    const char Separator = ' ';

    [Dependency] readonly BattleHistoryModule _BattleHistoryModule = null!;
    [Dependency] readonly CommandProcessor _CommandProcessor = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly IStorage _Storage = null!;

    /// <summary>Changes as soon as a battle is recorded or the player starts over, and so tells whether the kept one is still missing.</summary>
    string StateOfRecord => $"{_AccountInfoService.CreateDateTimestamp}/{_BattleHistoryModule.LastBattleTime.Ticks}";

    public void Load()
    {
        string[] kept = _Storage.GetString(Key, "").Split(Separator);
        if (kept[0] != StateOfRecord)
            return;

        // Forgotten first, or a command that fails would do so at every start.
        Store("");
        foreach (string command in kept.Skip(1))
            _CommandProcessor.ExecuteCommand<object>(Convert.FromBase64String(command));
    }

    /// <param name="record">Gives the commands, which do not run yet.</param>
    public void Keep(Action record) =>
        Store(string.Join(Separator, _CommandProcessor.Collect(record).Select(Convert.ToBase64String).Prepend(StateOfRecord)));

    void Store(string text)
    {
        try
        {
            _Storage.SetString(Key, text);
        }
        catch (SaveException failure)
        {
            Log.Warning($"The record of a battle that goes on cannot be kept: {failure.Message}");
        }
    }
}
