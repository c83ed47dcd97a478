/*
 * Fills the shared MatchmakerMatchInfo locally, with the player as creator of the room. The player
 * gets the tested ship in its default form and faces five bots on the other team.
 */
using Quill.Tasks;
using Zeph.Contexts;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;

namespace Zeph.Matchmaking;

/// <summary>Makes the match of a test drive: the tested ship alone against a few bots.</summary>
public sealed class CreateTestDriverMatchmakerDataTask : AutoCompletedTask
{
    const int EnemyCount = 5, Rank = 1;
    const byte PlayerTeam = 0, EnemyTeam = 1;

    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly MatchmakerDataToolService _DataTool = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly TestDriveService _TestDriveService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;

    protected override void AutoCompletedRun()
    {
        var ship = _DataTool.GenerateDefaultShip(_TestDriveService.TestingShipModel);
        // Supplies only the environment, since the map itself is taken from the start parameters
        // below. First throws if nothing is available for this rank.
        var map = _DataTool.GetLocalPlayerAvailableEnvironment(hasLanding: false, Rank).First();
        _MatchmakerMatchInfo.LocalPlayerIsRoomCreator = true;
        _MatchmakerMatchInfo.RoomName = NewId();
        _MatchmakerMatchInfo.TeamsCount = MatchmakerDataToolService.TeamsCount;
        _MatchmakerMatchInfo.Map = _GameStartParameters.Scene.ToString();
        _MatchmakerMatchInfo.Rank = Rank;
        // Take(1) keeps a single environment, and leaves the list empty without failing if the map
        // has none.
        _MatchmakerMatchInfo.AvailableEnvironment = [.. map.AvailableEnvironments.Take(1)];
        _MatchmakerMatchInfo.Players =
        [
            new MatchPlayerData
            {
                Id = _AccountInfoService.PlayerId, Nickname = _AccountInfoService.Nickname, Team = PlayerTeam, Ships = [ship],
            },
            .. Enumerable.Range(0, EnemyCount)
                .Select(_ => new MatchPlayerData { Id = NewId(), Nickname = "", IsBot = true, Team = EnemyTeam }),
        ];
    }

    /// <summary>
    /// Gives the room and each bot an id of its own, so that players can be told apart by id.
    /// </summary>
    static string NewId() => SeededRandom.Shared.NextGuid().ToString();
}
