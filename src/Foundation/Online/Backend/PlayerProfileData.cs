using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;

namespace Zeph.Online.Backend;

/// <summary>A player as the port shows them.</summary>
/// <param name="UpdateTime">When it was created, in shared time.</param>
/// <param name="ShipConfiguration">The player's best ship; null without ships.</param>
public sealed record PlayerProfileData(
    DateTime UpdateTime, Guid PlayerId, string Nickname, int Level, int Experience, IReadOnlyList<ShipStatistics> ShipsStatistics,
    ShipConfiguration? ShipConfiguration, long ModeratorExpireTicks);
