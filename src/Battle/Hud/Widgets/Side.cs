using Quill.Protocol;
using Zeph.Core;
using Zeph.Net.Pawns;

namespace Zeph.Hud.Widgets;

/// <summary>Whose ship it is. Each side has its colour and its form: allies are round, enemies are diamonds.</summary>
public enum Side
{
    Self,
    Ally,
    Enemy,
}

/// <summary>Works out how the local player relates to the owner of a thing.</summary>
static class Sides
{
    /// <param name="gameId">The id of the thing, which contains its player.</param>
    public static Side SideOf(this World world, uint gameId, byte team)
    {
        world.TryGetSingleton(out LocalPlayerData player);
        if (gameId.GetShortPlayerId() == player.ShortPlayerId)
            return Side.Self;
        return team == player.Team ? Side.Ally : Side.Enemy;
    }

    public static Side SideOf(this TeamService teams, byte player, byte localPlayer)
    {
        if (player == localPlayer)
            return Side.Self;
        return teams.IsAlly(player, localPlayer) ? Side.Ally : Side.Enemy;
    }
}
