using Quill.Protocol;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Landing;

/// <summary>Whose a landing point is, as the local player sees it.</summary>
static class LandingColors
{
    public static Color Neutral => Color.White;

    /// <summary>Null for a free point.</summary>
    public static Side? SideOf(World world, in LandingPointData point)
    {
        if (point.SquadronId == 0 || point.TeamId == TeamData.NoTeam || !world.TryGetSingleton(out LocalPlayerData player))
            return null;
        if (point.TeamId != player.Team)
            return Side.Enemy;
        return point.SquadronId.GetShortPlayerId() == player.ShortPlayerId ? Side.Self : Side.Ally;
    }

    public static Color Of(World world, in LandingPointData point) => SideOf(world, point) is { } side ? HudKit.ColorOf(side) : Neutral;
}
