using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Services;
using TamberLib;
using Zeph.Contexts;

namespace Zeph.Matchmaking;

/// <summary>
/// The bots of lessons and test drives have no captains, and are called what they are to the player. The player may choose another
/// language at any time, so whoever shows these names reads them again.
/// </summary>
public sealed class BotNamesService : ILoadableService, IUnloadableService
{
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    public void Load()
    {
        NameBots();
        _Localization.OnChangeLocale += NameBots;
    }

    public void Unload() => _Localization.OnChangeLocale -= NameBots;

    void NameBots()
    {
        foreach (var (index, player) in _PlayerConfigs.Players.Index())
        {
            if (player.IsBot)
                player.Nickname = NameOf(player, index);
        }
    }

    string NameOf(BasePlayerInfo bot, int index)
    {
        if (_GameStartParameters.GameModeIndex == GameMode.TestDriveMode)
            return _Localization.Format("Game/TestDrive/Target", index);
        return _Localization.Get(bot.Team == _PlayerConfigs.Players[0].Team ? "Tutorial/AlliedShip" : "Tutorial/EnemyShip");
    }
}
