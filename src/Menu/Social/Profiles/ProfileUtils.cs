using TamberLib.Progress.Battles;
using Zeph.Online.Backend;

namespace Zeph.Social.Profiles;

public static class ProfileUtils
{
    /// <summary>All ships as one. In the averages each ship counts once, however many battles it has fought.</summary>
    public static ShipStatistics AggregateGlobalStatistics(PlayerProfileData profile)
    {
        var ships = profile.ShipsStatistics;
        if (ships.Count == 0)
            return new ShipStatistics();
        return new ShipStatistics
        {
            Battles = ships.Sum(ship => ship.Battles),
            Wins = ships.Sum(ship => ship.Wins),
            Kills = ships.Sum(ship => ship.Kills),
            Deaths = ships.Sum(ship => ship.Deaths),
            Assists = ships.Sum(ship => ship.Assists),
            Damage = ships.Sum(ship => ship.Damage),
            DamageAvg = ships.Average(ship => ship.DamageAvg),
            DamageMax = ships.Max(ship => ship.DamageMax),
            QualityAvg = ships.Average(ship => ship.QualityAvg),
        };
    }

    /// <summary>Zeros for a best ship that has not fought yet; null for a player without one.</summary>
    public static ShipStatistics? FindFeaturedShipStatistics(PlayerProfileData profile) =>
        profile.ShipConfiguration?.ShipId is { Length: > 0 } shipId
            ? profile.ShipsStatistics.FirstOrDefault(ship => ship.ShipId == shipId) ?? new ShipStatistics { ShipId = shipId }
            : null;
}
