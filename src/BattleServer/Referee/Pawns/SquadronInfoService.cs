namespace Quill.Referee.Pawns;

/// <summary>Which vehicles make up which squadron, and where they are launched from.</summary>
public interface ISquadronInfoService
{
    IReadOnlyList<uint> GetSquadronParticipants(uint squadronGameId);
    uint GetSquadronGameId(uint pawnGameId);
    uint GetSquadronLauncherGameId(uint pawnGameId);

    /// <summary>Empty for a launcher that has none.</summary>
    IReadOnlyList<uint> GetSquadronsForLauncher(uint launcherGameId);

    byte GetSquadronOwner(uint squadronGameId);
    bool IsSquadron(uint gameId);
    bool IsSquadronMember(uint pawnGameId);
}

/// <summary>The squadron registry that room and client both build from the battle configuration.</summary>
public class SquadronInfoService : ISquadronInfoService
{
    [Dependency] protected readonly SquadronConfig SquadronConfig = null!;

    readonly Dictionary<uint, BaseSquadronInfo> _Squadrons = [];
    readonly Dictionary<uint, BaseSquadronInfo> _PawnToSquadronMap = [];
    Dictionary<uint, uint[]> _SquadronsForLauncher = [];

    public IReadOnlyList<uint> GetSquadronParticipants(uint squadronGameId) => _Squadrons[squadronGameId].SquadronParticipants;
    public uint GetSquadronGameId(uint pawnGameId) => _PawnToSquadronMap[pawnGameId].GameId;
    public uint GetSquadronLauncherGameId(uint pawnGameId) => _PawnToSquadronMap[pawnGameId].LauncherGameId;
    public IReadOnlyList<uint> GetSquadronsForLauncher(uint launcherGameId) => _SquadronsForLauncher.GetValueOrDefault(launcherGameId, []);
    public bool IsSquadron(uint gameId) => _Squadrons.ContainsKey(gameId);
    public bool IsSquadronMember(uint pawnGameId) => _PawnToSquadronMap.ContainsKey(pawnGameId);

    public byte GetSquadronOwner(uint squadronGameId) =>
        _Squadrons[squadronGameId].SquadronParticipants.FirstOrDefault(squadronGameId).GetShortPlayerId();

    protected void BuildRegistry()
    {
        foreach (var squadron in SquadronConfig.Squadrons)
        {
            _Squadrons.Add(squadron.GameId, squadron);
            squadron.SquadronParticipants.ForEach(pawn => _PawnToSquadronMap.Add(pawn, squadron));
        }

        _SquadronsForLauncher = SquadronConfig.Squadrons
            .GroupBy(squadron => squadron.LauncherGameId, squadron => squadron.GameId)
            .ToDictionary(launcher => launcher.Key, launcher => launcher.ToArray());
    }
}

/// <summary>The room's squadron registry.</summary>
public sealed class ServerSquadronInfoService : SquadronInfoService, IService
{
    public void Initialize() => BuildRegistry();
}
