using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Room.Configuration;
using Quill.Tasks;
using TamberLib.Progress.Players;

namespace Zeph.Net;

/// <summary>Registers the battle's configuration as the room has it, and not as this client would have made it.</summary>
public sealed class RegisterGameServerConfigs : AutoCompletedTask
{
    [Dependency] readonly PhotonVantorClient _PhotonVantorClient = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        new ClientConfigurationService().LoadAndRegisterConfigs(
            _Container, _PhotonVantorClient.RoomProperties.ToDictionary(entry => entry.Key, entry => (object?)entry.Value));
        foreach (var player in _Container.Require<PlayerConfigs>().Players)
            player.Nickname = NicknameModule.Sanitize(player.Nickname);
    }
}
