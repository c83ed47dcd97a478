using Quill.Referee.Pawns;
using Quill.Services;

namespace Zeph.Net.Pawns;

/// <summary>The client's squadron registry: the same as the room's, from the same configuration.</summary>
public sealed class ClientSquadronInfoService : SquadronInfoService, ILoadableService
{
    public void Load() => BuildRegistry();
}
