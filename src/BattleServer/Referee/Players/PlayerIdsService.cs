namespace Quill.Referee.Players;

/// <summary>Gives each participant a short id, which is its index in the configuration, and admits the human players among them.</summary>
public sealed class PlayerIdsService : IService, IRoomAdmission
{
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;

    readonly Dictionary<string, byte> _FullToShort = [];
    readonly Dictionary<byte, string> _ShortToFull = [];

    public void Initialize()
    {
        if (_PlayerConfigs is not { Players.Count: <= GameEntityIdExtension.MaxPlayers })
            throw new InvalidDataException($"A room needs a list of its players, and takes at most {GameEntityIdExtension.MaxPlayers}.");

        foreach (var (place, player) in _PlayerConfigs.Players.Index())
        {
            _FullToShort.Add(player.Id, (byte)place);
            _ShortToFull.Add((byte)place, player.Id);
        }
    }

    public byte GetShortPlayerId(string playerId) => _FullToShort[playerId];

    public string GetPlayerId(byte shortPlayerId) => _ShortToFull[shortPlayerId];

    public bool Admits(string userId) => _FullToShort.TryGetValue(userId, out byte place) && !_PlayerConfigs.Players[place].IsBot;
}
