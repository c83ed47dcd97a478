using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Quill.Services;

namespace Zeph.Net.Pawns;

/// <summary>Gives the world one entity for each player, with the list of their pawns and of what they see.</summary>
public sealed class PlayerInfoService : ILoadableService
{
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly World _World = null!;

    public void Load() => _PlayerConfigs.Players.ForEach(CreatePlayer);

    void CreatePlayer(BasePlayerInfo info)
    {
        byte shortId = _PlayerIdsService.GetShortId(info.Id);
        var player = _World.Create(new PlayerInfo());
        _World.Add(player, new IdData { PlayerId = info.Id, ShortPlayerId = shortId });
        _World.Add(player, new TeamData { TeamID = info.Team });
        _World.AddBuffer<PlayerVisionTarget>(player);
        var pawns = _World.AddBuffer<PlayerPawnElement>(player);
        foreach (uint gameId in _PawnService.GetPlayerPawns(shortId))
            pawns.Add(new PlayerPawnElement { GameId = gameId, PawnType = _PawnService.GetPawnType(gameId) });
    }
}
