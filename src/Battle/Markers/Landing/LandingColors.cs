using Zeph.Air;
using Zeph.Core;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Landing;

/// <summary>Whose a landing point is, as the local player sees it.</summary>
static class LandingColors
{
    public static Color Neutral => Color.White;

    /// <summary>Null for a free point.</summary>
    public static Side? SideOf(World world, in LandingPointData point) =>
        point.SquadronId == 0 || point.TeamId == TeamData.NoTeam || !world.Any<LocalPlayerData>()
            ? null
            : world.SideOf(point.SquadronId, point.TeamId);

    public static Color Of(World world, in LandingPointData point) => SideOf(world, point) is { } side ? HudKit.ColorOf(side) : Neutral;
}
