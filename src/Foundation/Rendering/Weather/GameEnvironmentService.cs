using TamberLib.Progress.Players;
using Zeph.Online.Matchmaking;

namespace Zeph.Rendering.Weather;

/// <summary>Draws a battle's weather from those that the match allows, the same for every player of the room.</summary>
public sealed class GameEnvironmentService : IEnvironmentService
{
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly EnvironmentConfig _EnvironmentConfig = null!;
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;

    /// <summary>The waves carry the hulls, so a newcomer among other players must have theirs.</summary>
    bool IsOwnFirstBattle => _ZephPlayerInfoModule.BattlesCount == 0 && _MatchmakerMatchInfo.RealPlayersCount <= 1;

    public EnvironmentSettingsData ChooseEnvironment(IReadOnlyList<EnvironmentSettingsData> whiteList)
    {
        if (IsOwnFirstBattle || whiteList.Count == 0)
            return _EnvironmentConfig.FirstBattleEnvironment;

        var allowed = whiteList.Where(each => _MatchmakerMatchInfo.AvailableEnvironment.Contains(each.Environment)).ToList();
        var dice = new SeededRandom(TextHash.Of(_MatchmakerMatchInfo.RoomName));
        return allowed.Count > 0 ? dice.Pick(allowed) : whiteList[0];
    }
}
