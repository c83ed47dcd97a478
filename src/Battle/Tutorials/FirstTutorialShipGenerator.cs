using Quill.Tasks;
using TamberLib.Matchmaking;
using VantorDI;
using Zeph.Items;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Tutorials;

/// <summary>Makes the match of the first lesson. So far that is only the pupil's ship, alone on the water.</summary>
[NotBuilt]
public sealed class FirstTutorialShipGenerator : AutoCompletedTask
{
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;
    [Dependency] readonly AccountInfoService _Account = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;

    protected override void AutoCompletedRun()
    {
        string hull = ShipRoster.ByRank.First().Id;
        var ship = new EquippedShip { ShipItemId = hull, Equipment = _GenerateEquipService.GenerateDefaultEquip(hull) };
        _MatchInfo.LocalPlayerIsRoomCreator = true;
        _MatchInfo.TeamsCount = 1;
        _MatchInfo.Players = [new MatchPlayerData { Id = _Account.PlayerId, Nickname = _Account.Nickname, Ships = [ship] }];
    }
}
